// The event that pays back what players spent on gold, as the host tells it: its record at each login, the new total after
// each purchase. What a tier brings comes by letter as soon as it is reached.
#include "host/GameClock.h"
#include "host/HostObject.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/game/Mails.h"

namespace {

void countPurchase(LocalHost& host, const Dictionary& pack) {
    const double gold = pack.number("gold_doller");
    Dictionary event = host.object("RepayController")->data;
    const double now = host.worldTime() * kMilliseconds;
    if (gold <= 0 || now < event.number("startTime") || now >= event.number("endTime")) return;
    const double before = event.number("payPoint"), after = before + gold;
    event.set("payPoint", after);
    host.fireEvent("fireRepayEvent", after, "addPoint");
    for (const Dictionary& tier : event.array("payRewards").records()) {
        if (tier.number("point") > before && tier.number("point") <= after)
            giveByLetter(host, host.text("repay_letter"), tier.array("reward"));
    }
}

void addRepay(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.server().afterLogin(
        [&host] { host.fireEvent("fireRepayEvent", host.object("RepayController")->data.copy(), "initRepayInfo"); });
}
const LocalPart part(&addRepay);
const ServerPart purchases{{Did::BoughtPack, &countPurchase, &Deed::pack}};

}  // namespace
