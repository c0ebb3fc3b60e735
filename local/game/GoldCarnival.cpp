// What the game server answers about the gold-coin carnival: each purchase draws gold from its pool, and brings luck. Full
// luck makes the next draw a critical one.
#include <algorithm>
#include <cmath>

#include "host/ActivityController.h"
#include "local/ServerPart.h"

namespace {

using host::ActivityController;

constexpr char kEvent[] = "57161";

class GoldCarnival {
public:
    explicit GoldCarnival(LocalHost& host) : host_(host), info_(host.server().canned("paylottery.info")) {}

    /// After the end nothing is left to be won, and the pool was as large as what it gave away.
    Value tell() const {
        Dictionary info = info_.copy();
        if (isRunning()) return info;
        info.set("totalGold", info.number("totalGold") - info.number("remainGold"));
        info.set("remainGold", 0);
        return info;
    }

    /// A tenth of what was bought; three times as much with full luck.
    void draw(const Dictionary& pack) {
        const double bought = pack.number("gold_doller");
        constexpr double kShare = 0.1, kCritical = 3, kGoldForLuck = 100;
        if (bought <= 0 || !isRunning()) return;
        // A purchase that finds the pool empty isn't shown with what the one before has won.
        for (const char* last : {"lastGold", "lastLuckyNum", "lastBonus"}) info_.set(last, 0);
        if (info_.number("remainGold") <= 0) return;
        const double most = info_.number("maxLucky"), luck = info_.number("luckyNum");
        const bool isCritical = luck >= most;
        const double gold =
            std::min(info_.number("remainGold"), std::ceil(bought * kShare * (isCritical ? kCritical : 1)));
        const double before = isCritical ? 0 : luck, gained = std::min(most - before, std::ceil(bought / kGoldForLuck));
        info_.set("luckyNum", before + gained);
        info_.set("lastLuckyNum", gained);
        info_.set("lastBonus", isCritical ? 1 : 0);
        info_.set("lastGold", gold);
        info_.set("getGold", info_.number("getGold") + gold);
        info_.set("remainGold", info_.number("remainGold") - gold);
        info_.set("count", info_.integer("count") + 1);
        host_.player().addGold(gold);
    }

private:
    static bool isRunning() { return ActivityController::getActObj(kEvent).isRunning(); }

    LocalHost& host_;
    Dictionary info_;
};

const ServerPart<GoldCarnival> part{{"paylottery.info", &GoldCarnival::tell},
                                    {Did::BoughtPack, &GoldCarnival::draw, &Deed::pack}};

}  // namespace
