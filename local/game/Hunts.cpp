// What hunting brings while the great hunt is on: a part of the hoard.
#include "local/Deeds.h"
#include "local/Events.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/game/Mails.h"

namespace {

constexpr char kGreatHunt[] = "57143";

/// Each beast has something else of what the event shows.
void shareHoard(LocalHost& host, int beasts) {
    const Array hoard = eventOf(host, kGreatHunt).array("rewardIds");
    if (refusalAfter(host, kGreatHunt) || hoard.empty()) return;
    const std::string item = hoard[static_cast<std::size_t>(beasts) % hoard.size()].text();
    giveByLetter(host, host.text("event_great_hunt"), {itemReward(item, 1)});
}

void addHunts(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.deeds().listen(Did::Hunted, [&host, beasts = 0](const Deed&) mutable { shareHoard(host, beasts++); });
}

const LocalPart part(addHunts);

}  // namespace
