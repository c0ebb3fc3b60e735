// What the game server answers about the week of rewards for paying players: its pack, its seven days, and what was taken.
#include <memory>
#include <set>
#include <string>

#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

constexpr char kPack[] = "9302";
constexpr int kDays = 7;

class PayRewardWeek {
public:
    explicit PayRewardWeek(LocalHost& host) : host_(host) {}

    Value tell() {
        Array days, taken;
        for (int day = 0; day < kDays; ++day) {
            const std::string name = std::to_string(day), reward = rewardOf(day);
            days.add(Dictionary{{"day", name}, {"rewardId", reward}, {"rewards", host_.player().rewardsOf(reward)}});
            taken.add(Dictionary{{"day", name}, {"flag", taken_.contains(day) ? "1" : "0"}});
        }
        return Dictionary{{"curDay", std::to_string(today())},
                          {"exchangeId", kPack},
                          {"isBuy", isBought_ ? "1" : "0"},
                          {"confArr", days},
                          {"acceptArr", taken}};
    }
    Value take() {
        if (!isBought_ || !taken_.insert(today()).second) return refusal();
        return Dictionary{{"day", std::to_string(today())}, {"reward", host_.player().give(rewardOf(today()))}};
    }
    /// Whether it was the week's pack.
    bool bought(const std::string& packId) {
        if (packId != kPack) return false;
        return isBought_ = true;
    }
    void beginWeek() {
        isBought_ = false;
        taken_.clear();
    }

private:
    static std::string rewardOf(int day) { return kPack + std::to_string(day); }
    int today() const { return host_.player().weekday(); }

    LocalHost& host_;
    bool isBought_ = false;
    std::set<int> taken_;
};

void addPayRewardWeek(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto week = std::make_shared<PayRewardWeek>(host);
    host.server().handle("userpayreward.info", [week](const Dictionary&) { return week->tell(); });
    host.server().handle("userpayreward.accept", [week](const Dictionary&) { return week->take(); });
    const auto tell = [&host] { host.fireEvent("onPayUserRewardEvent", {}, "getDataInit"); };
    host.server().afterLogin(tell);
    host.player().eachDay(tell);
    host.player().eachWeek([week] { week->beginWeek(); });
    host.deeds().listen([tell, week](const Deed& deed) {
        // Its first reward waits, wherever the player is by now.
        if (deed.did == Did::BoughtPack && week->bought(deed.id)) tell();
    });
}

const LocalPart part(&addPayRewardWeek);

}  // namespace
