// What the game server answers about the alliance's group-buy. It has a round a day: members buy shares, the rest of the
// round settles, and then every buyer gets the rewards of the highest tier that was reached, by letter.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "host/ActivityController.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/GiftPacks.h"
#include "local/game/Mails.h"

namespace {

constexpr char kEvent[] = "57133";

// Only the player's own shares of the present round are stored. Those of the others are worked out
// from the clock whenever they are needed, and follow() moves from one round to the next.
class GroupBuys {
public:
    explicit GroupBuys(LocalHost& host) : host_(host), info_(host.server().canned("groupbuys.info")) {
        // Rounds must also end, and be paid, when nobody asks for them.
        host.timers().schedule([this] { follow(); }, 1);
    }

    Value tell() {
        // Without this the answer could show a round that is already over.
        follow();
        const bool isMember = GlobalData::playerInfo().isInAlliance();
        // The local list hides the method of the same name, hence the explicit this. Outside an
        // alliance it stays empty, and so the total is zero.
        const Array purchases = isMember ? this->purchases() : Array();
        double mine = 0;
        for (const Purchase& purchase : mine_) mine += purchase.shares;
        return Dictionary{{"sTime", start_ * kMilliseconds},
                          {"cTime", (end_ - kSettling) * kMilliseconds},
                          {"eTime", end_ * kMilliseconds},
                          {"totalBuy", sharesIn(purchases)},
                          {"userPoint", mine},
                          {"buyMax", info_["buyMax"]},
                          {"canBuy", isMember ? "1" : "0"},
                          {"buyCode", isMember ? "" : "133032"},
                          {"rewardArr", tiers()},
                          {"buyArr", purchases},
                          {"exchangeArr", packs()}};
    }

    void bought(const std::string& pack) {
        // The old round is settled first, so that a purchase just after its end counts for the new
        // one.
        follow();
        // Who pays after the event's end has no share in a round.
        if (host_.worldTime() >= end_) return;
        for (const Dictionary& value : info_.array("exchangeArr").records()) {
            if (value.text("exchangeId") == pack) mine_.push_back({value.number("exchangePoint"), host_.worldTime()});
        }
    }

    /// Ends a round that is over, and begins the next one while the event runs.
    void follow() {
        const double now = host_.worldTime();
        // The end is zero at first, so the first call passes and begins a round if the event runs.
        if (now < end_) return;
        // This must come before the shares are cleared and the times move on, since the payment is
        // worked out from both.
        if (!mine_.empty()) pay();
        // When no new round follows, the end stays in the past and each call gets here again. The
        // empty list keeps the rewards from being paid twice.
        mine_.clear();
        const ActivityObj event = host::ActivityController::getActObj(kEvent);
        if (!event.isRunning()) return;
        // Rounds are counted in whole days from the start of the event, not from midnight. At
        // 200000 seconds after it two rounds have passed, and the present one began at 172800.
        start_ = event.startTime() + std::floor((now - event.startTime()) / kRound) * kRound;
        // The last round is cut short if the event ends before its day is full.
        end_ = std::min(start_ + kRound, event.endTime());
    }

private:
    static constexpr double kRound = 86400, kSettling = 3600;
    struct Purchase {
        double shares, time;
    };

    /// The others buy at the same hours in each round.
    Array purchases() const {
        // The others stop buying an hour before the end. When the round is paid the clock is past
        // its end, so this limit decides which of them count.
        const double until = std::min(host_.worldTime(), end_ - kSettling);
        Array all;
        for (const Dictionary& value : info_.array("members").records()) {
            // A copy, because the canned members serve again in the next round.
            Dictionary purchase = value.copy();
            const double time = start_ + purchase.number("after");
            purchase.set("time", time * kMilliseconds);
            if (time <= until) all.add(purchase);
        }
        const PlayerInfo player = GlobalData::playerInfo();
        for (const Purchase& purchase : mine_) {
            all.add(Dictionary{{"name", player.name()},
                               {"uid", player.uid()},
                               {"point", purchase.shares},
                               {"time", purchase.time * kMilliseconds}});
        }
        return all;
    }
    static double sharesIn(const Array& purchases) {
        double shares = 0;
        for (const Dictionary& purchase : purchases.records()) shares += purchase.number("point");
        return shares;
    }

    Array tiers() const {
        Array tiers;
        for (const Dictionary& value : info_.array("rewardArr").records()) {
            Dictionary tier = value.copy();
            tier.set("reward", host_.player().rewardsOf(tier.text("rewardId")));
            tiers.add(tier);
        }
        return tiers;
    }
    /// At the prices of the store.
    Array packs() const {
        Array packs;
        for (const Dictionary& value : info_.array("exchangeArr").records()) {
            Dictionary pack = value.copy();
            const Dictionary sold = packOf(host_, pack.text("exchangeId"));
            for (const char* name : {"product_id", "dollar"}) pack.set(name, sold[name]);
            packs.add(pack);
        }
        return packs;
    }

    void pay() const {
        const double shares = sharesIn(purchases());
        std::string reached;
        // The last tier that is reached wins, which needs the tiers ordered by rising level. With
        // levels of 10, 50 and 100, a total of 60 shares brings the reward of 50.
        for (const Dictionary& tier : info_.array("rewardArr").records()) {
            if (tier.number("level") <= shares) reached = tier.text("rewardId");
        }
        // With too few shares for the lowest tier no letter is sent.
        if (reached.empty()) return;
        giveByLetter(host_, host_.text("group_buy_letter", nameOf(reached)), host_.player().rewardsOf(reached));
    }
    // The row of the tier is found by its reward, and its name is a key for the text.
    std::string nameOf(const std::string& reward) const {
        return host_.text(host_.configuration().find("alliance_groupbuys", {{"rewards", reward}}).text("name"));
    }

    LocalHost& host_;
    Dictionary info_;
    /// Of the present round.
    double start_ = 0, end_ = 0;
    std::vector<Purchase> mine_;
};

const ServerPart<GroupBuys> part{{"groupbuys.info", &GroupBuys::tell},
                                 {Did::BoughtPack, &GroupBuys::bought, &Deed::id}};

}  // namespace
