// What the game server answers about the week of rewards for paying players: its pack, its seven days, and what was taken.
#include <set>
#include <string>

#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

constexpr char kPack[] = "9302";
constexpr int kDays = 7;

class PayRewardWeek {
public:
    explicit PayRewardWeek(LocalHost& host) : host_(host) {
        host.player().eachWeek([this] { beginWeek(); });
        host.player().eachDay([this] { showWaiting(); });
        host.server().afterLogin([this] { showWaiting(); });
    }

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
    /// Of the week's pack the first reward waits, wherever the player is by now.
    void bought(const std::string& packId) {
        if (packId != kPack) return;
        isBought_ = true;
        showWaiting();
    }
    void beginWeek() {
        isBought_ = false;
        taken_.clear();
    }

private:
    void showWaiting() const { host_.fireEvent("onPayUserRewardEvent", {}, "getDataInit"); }
    static std::string rewardOf(int day) { return kPack + std::to_string(day); }
    int today() const { return host_.player().weekday(); }

    LocalHost& host_;
    bool isBought_ = false;
    std::set<int> taken_;
};

const ServerPart<PayRewardWeek> part{{"userpayreward.info", &PayRewardWeek::tell},
                                     {"userpayreward.accept", &PayRewardWeek::take},
                                     {Did::BoughtPack, &PayRewardWeek::bought, &Deed::id}};

}  // namespace
