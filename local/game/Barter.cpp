// What the game server answers about the barter event: what the player uses of its goods is counted, and each stage that
// it reaches has a reward. What nobody claims in time comes by letter.

#include "host/ActivityController.h"
#include "host/GameClock.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

constexpr char kEvent[] = "57195";

class Barter {
public:
    explicit Barter(LocalHost& host) : host_(host), info_(host.server().canned("goodsExchangeGoods.openUi")) {
        // Adds nothing, but marks the stages that the canned sum has already reached.
        add(0);
        whenOver(host, kEvent, [this] { sendUnclaimed(); });
    }

    Value tell() const {
        Dictionary info = info_.copy();
        Array stages;
        // Each stage is copied on its own, so that a later change to getAward doesn't alter an
        // answer already given.
        for (const Dictionary& stage : info_.array("goods").records()) stages.add(stage.copy());
        info.set("goods", stages);
        return info;
    }

    Value take(int number) {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        for (Dictionary stage : info_.array("goods").records()) {
            // A stage still ahead or already claimed is passed over, so asking twice ends in a
            // refusal.
            if (stage.integer("stage") != number || stage.integer("getAward") != kReached) continue;
            stage.set("getAward", kClaimed);
            return Dictionary{{"rewardData", host_.player().give(stage.text("reward"))}};
        }
        return refusal();
    }

    void used(const Deed& deed) {
        // What is used while the event isn't running doesn't count.
        if (!host::ActivityController::getActObj(kEvent).isRunning()) return;
        add(amountOf(deed));
    }

    void sendUnclaimed() {
        for (Dictionary stage : info_.array("goods").records()) {
            if (stage.integer("getAward") != kReached) continue;
            // Claimed before the letter goes out, so neither a second call nor take() can give the
            // reward again.
            stage.set("getAward", kClaimed);
            giveByLetter(host_, host_.text("barter_letter"), host_.player().rewardsOf(stage.text("reward")));
        }
    }

private:
    static constexpr int kAhead = 0, kReached = 1, kClaimed = 2;

    void add(double amount) {
        const double total = info_.number("sumNum") + amount;
        info_.set("sumNum", total);
        for (Dictionary stage : info_.array("goods").records()) {
            // Only stages still ahead move on, so a claimed one never opens again. One deed can
            // reach several: from 40, adding 70 makes 110 and reaches stages at both 50 and 100.
            if (stage.integer("getAward") == kAhead && stage.number("stageValue") <= total)
                stage.set("getAward", kReached);
        }
    }
    /// Seconds of speed-ups, or pieces of the item that the event is about.
    double amountOf(const Deed& deed) const {
        constexpr int kTime = 1, kSpeedUp = 2;
        // Unless the event counts time, only its own item matters, one for each piece used.
        if (info_.integer("type") != kTime) return deed.id == info_.text("type2") ? deed.count : 0;
        const Dictionary row = host_.configuration().row(deed.id);
        // para is in minutes: three speed-ups of 5 count 5 * 60 * 3 = 900. Items of other types
        // count 0.
        return row.integer("type") == kSpeedUp ? row.number("para") * SEC_OF_MIN * deed.count : 0;
    }

    LocalHost& host_;
    Dictionary info_;
};

const ServerPart<Barter> part{{"goodsExchangeGoods.openUi", &Barter::tell},
                              {"goodsExchangeGoods.getAward", &Barter::take, "stage"},
                              {Did::UsedItem, &Barter::used}};

}  // namespace
