// What hunting brings while events are about it: a part of the hoard, and a step towards the next world boss.
#include <algorithm>
#include <memory>

#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Mails.h"
#include "local/server/Deeds.h"
#include "local/server/Events.h"
#include "local/server/Player.h"

namespace {

constexpr char kGreatHunt[] = "57143";

/// Each beast has something else of what the event shows.
void shareHoard(LocalHost& host, int beasts) {
    if (refusalAfter(host, kGreatHunt)) return;
    for (const Value& value : host.object("ActivityController")->data.array("activities")) {
        const Dictionary event = value.dictionary();
        const Array hoard = event.array("rewardIds");
        if (event.text("id") != kGreatHunt || hoard.empty()) continue;
        const std::string item = hoard[static_cast<std::size_t>(beasts) % hoard.size()].text();
        return giveByLetter(host, host.text("event_great_hunt"), {itemReward(item, 1)});
    }
}

/// How far all players are is pushed to each.
void wakeBoss(LocalHost& host) {
    static constexpr int kProgress = 10;
    Dictionary hunt = host.object("ActivityController")->data.dictionary("hunt");
    if (hunt.empty()) return;
    hunt.set("value", std::min(hunt.integer("value") + 1, hunt.integer("max_value")));
    host.answerLater([&host, hunt] {
        host.push("push.server.action", Dictionary{{"type", kProgress}, {"params", hunt.copy()}});
    });
}

void addHunts(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.deeds().listen([&host, beasts = std::make_shared<int>(0)](const Deed& deed) {
        if (deed.did != Did::Hunted) return;
        shareHoard(host, (*beasts)++);
        wakeBoss(host);
    });
}

const LocalPart part(addHunts);

}  // namespace
