// What the game server answers about the spending event: each piece of gold that is spent is a point, and what a tier
// brings comes by letter as soon as it is reached.

#include "host/ActivityController.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

using host::ActivityController;

constexpr char kEvent[] = "57159";

class SpendingPoints {
public:
    explicit SpendingPoints(LocalHost& host) : host_(host), info_(host.server().canned("continuedcost.info")) {}

    Value tell() const {
        Dictionary info = info_.copy();
        info.set("reachLv", levelAt(points()));
        return info;
    }
    void spent(double gold) {
        if (!ActivityController::getActObj(kEvent).isRunning()) return;
        const double before = points(), now = before + gold;
        info_.set("costPoint", now);
        for (const Dictionary& tier : info_.array("costReward").records()) {
            if (tier.number("point") <= before || tier.number("point") > now) continue;
            // The purchase that reached it is still being made.
            host_.answerLater([&host = host_, reward = tier.array("reward")] {
                giveByLetter(host, host.text("spending_letter"), reward);
            });
        }
    }

private:
    double points() const { return info_.number("costPoint"); }
    int levelAt(double points) const {
        int level = 0;
        for (const auto& [id, row] : host_.configuration().rows("continued_cost")) {
            if (row.number("rewardMax") <= points) level = std::max(level, row.integer("level"));
        }
        return level;
    }

    LocalHost& host_;
    Dictionary info_;
};

const ServerPart<SpendingPoints> part{{"continuedcost.info", &SpendingPoints::tell},
                                      {Did::SpentGold, &SpendingPoints::spent, &Deed::count}};

}  // namespace
