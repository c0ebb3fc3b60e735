// Host events that open friends, flowers and the news.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"

namespace {

// Each row ties the name of a host event to the screen it opens. GiveFlowerView takes its
// arguments by position, so their order here must match its creator.
const EventRows events{
    {"open_BlogView", opensFull<"BlogView">},
    {"open_TreasureView", opensFull<"TreasureView">},
    {"open_FriendsView", opensFull<"FriendsView">},
    {"open_PlayerFlowerView", opensFull<"PlayerFlowerView">},
    {"open_GiveFlowerView", withData<[](const Dictionary& data) {
         openFull("GiveFlowerView", {data.text("uid"), data.text("name"), data.text("abbr"), data.text("pic"),
                                     data.integer("picVer"), data.integer("flowerNum"), data.integer("serverId")});
     }>},
};

}  // namespace
