// How long the lucky day lasts, and what its packs bring: until midnight it costs less to raise a building.
#include <algorithm>

#include "host/DayEnd.h"
#include "local/Deeds.h"
#include "local/Effects.h"
#include "local/Events.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

constexpr char kEvent[] = "57091", kPacks[] = "57", kLuck[] = "57701";

/// With an end the luck works until then.
void setLuck(LocalHost& host, double end) {
    constexpr int kCheaperBuildings = 454;
    const double less = end > 0 ? Value(host.configuration().field(kLuck, "effect_num")).number() : 0;
    host.effects().give("lucky day", {{kCheaperBuildings, less}});
    Dictionary times = host.object("GlobalData")->data.dictionary("getEndTimeByStatus");
    times.set(host.configuration().field(kLuck, "status_id"), end);
}

void addLuckyDay(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.deeds().listen(Did::BoughtPack, [&host](const Deed& deed) {
        if (deed.pack.text("show_type") == kPacks) setLuck(host, GlobalData::endOfDay());
    });
    host.player().eachDay([&host] { setLuck(host, 0); });
    host.object("CLuckdayController")->offer("getRemainTimes", [&host] {
        return std::max(0.0, eventOf(host, kEvent).number("endTime") - host.worldTime());
    });
}

const LocalPart part(addLuckyDay);

}  // namespace
