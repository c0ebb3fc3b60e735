// What the game server answers about the week of rewards for paying players: its pack, its seven days, and what was taken.
#include <cmath>
#include <memory>
#include <set>
#include <string>

#include "host/GameClock.h"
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
        follow();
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
        follow();
        if (!isBought_ || !taken_.insert(today()).second) return refusal();
        return Dictionary{{"day", std::to_string(today())}, {"reward", host_.player().give(rewardOf(today()))}};
    }
    /// Whether it was the week's pack.
    bool bought(const std::string& packId) {
        if (packId != kPack) return false;
        follow();
        return isBought_ = true;
    }

private:
    static std::string rewardOf(int day) { return kPack + std::to_string(day); }
    /// Days since a Sunday; each begins at the daily reset.
    int days() const {
        constexpr int kFirstWeekday = 4;  // the clock began on a Thursday
        const double reset = std::fmod(host_.object("GlobalData")->data.number("tomorrow_time"), SEC_OF_DAY);
        return static_cast<int>(std::floor((host_.worldTime() - reset) / SEC_OF_DAY)) + kFirstWeekday;
    }
    int today() const { return days() % kDays; }
    /// A new week brings a new pack.
    void follow() {
        if (week_ == days() / kDays) return;
        week_ = days() / kDays;
        isBought_ = false;
        taken_.clear();
    }

    LocalHost& host_;
    int week_ = 0;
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
    host.deeds().listen([tell, week](const Deed& deed) {
        // Its first reward waits, wherever the player is by now.
        if (deed.did == Did::BoughtPack && week->bought(deed.id)) tell();
    });
}

const LocalPart part(&addPayRewardWeek);

}  // namespace
