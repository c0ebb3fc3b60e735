// Host events of the alliance's boss.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/allianceBoss/AllianceBossController.h"

namespace {

// Links two host events to the boss feature: opening its screen, and calling a boss to a tile,
// with index 1 if none is given.
const EventRows events{
    {"open_alliance_boss", opensFull<"AllianceBossView">},
    {"start_put_allianceBoss", withData<[](const Dictionary& data) {
         allianceBosses().startOpenBoss(data.text("bossId"), data.integer("index", 1));
     }>},
};

}  // namespace
