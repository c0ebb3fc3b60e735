// What the game server knows of the player's lucky bag: six of the rewards "lucky_bag1" and on, when it opens for free, and
// what gold does for it.
#include <algorithm>
#include <array>
#include <cmath>
#include <random>
#include <string>
#include <vector>

#include "local/GivenRewards.h"
#include "local/ServerPart.h"

namespace {

/// It lies among the player's items.
constexpr const char* kItem = "211621";
// A bag holds six different rewards out of the twelve numbered 1 to 12.
constexpr int kRewards = 12, kPlaces = 6;
// World time counts in seconds, so this is four hours. A new player's first bag waits only two.
constexpr double kUntilFree = 4 * 3600;
/// One gold buys off so many seconds.
constexpr int kSecondsForGold = 120;
// Both are prices in gold. The multiplier costs the same whichever rate is drawn.
constexpr double kNewRewards = 20, kMultiplier = 50;
constexpr std::array kRates{2, 3, 5};

class LuckyBags {
public:
    // `fill` runs in the body because it needs `random_`, which is declared last and so is
    // initialized after the other members.
    explicit LuckyBags(LocalHost& host) : host_(host), free_(host.worldTime() + 2 * 3600) { fill(); }

    // Each entry is the reward's name with ";1" if it is rare and ";0" if not. An "endtime" of 0
    // says that the bag opens for free.
    Value tell() const {
        Array items;
        for (const int reward : rewards_) items.add(nameOf(reward) + (isRare(reward) ? ";1" : ";0"));
        return Dictionary{{"itemid", items},         {"endtime", left() > 0 ? free_ : 0}, {"rate", rate_},
                          {"rategold", kMultiplier}, {"refreshgold", kNewRewards},        {"cost", kSecondsForGold}};
    }

    Value open() {
        // A started block of 120 seconds costs a whole gold: 7200 seconds left cost 60, one second
        // costs 1, none costs nothing. A refusal returns before the bag changes.
        if (const Value no = host_.player().spend({.gold = std::ceil(left() / kSecondsForGold)})) return no;
        Array held, more;
        for (const int reward : rewards_) {
            for (const Value& value : host_.player().rewardsOf(nameOf(reward))) {
                held.add(value);
                // The multiplier's share is kept apart from the plain rewards: at rate 3 `held`
                // has them once and `more` twice.
                more.add(times(value.dictionary(), rate_ - 1));
            }
        }
        host_.player().give(held);
        // The feature layer shows what lay in the bag.
        if (rate_ > 1) tellGiven(host_, host_.player().give(more));
        host_.deeds().tell({Did::UsedItem, kItem});
        // The rate holds for one opening, so it may be reset only after the extra rewards are
        // worked out and given.
        rate_ = 1;
        free_ = host_.worldTime() + kUntilFree;
        fill();
        return tell();
    }

    // Only the rewards change: the waiting time and a rate already bought stay.
    Value renew() {
        if (const Value no = host_.player().spend({.gold = kNewRewards})) return no;
        fill();
        return tell();
    }

    /// A higher one than the bag has.
    Value multiply() {
        std::vector<int> higher;
        std::copy_if(kRates.begin(), kRates.end(), std::back_inserter(higher),
                     [this](int rate) { return rate > rate_; });
        // This comes before the payment, so a bag at rate 5 costs no gold. At rate 2 the draw is
        // between 3 and 5 with equal chances.
        if (higher.empty()) return refusal("lucky_bag_highest");
        if (const Value no = host_.player().spend({.gold = kMultiplier})) return no;
        rate_ = higher[std::uniform_int_distribution<std::size_t>(0, higher.size() - 1)(random_)];
        return Dictionary{{"rate", rate_}};
    }

private:
    static std::string nameOf(int reward) { return "lucky_bag" + std::to_string(reward); }
    // Rewards 2, 11 and 12 are the rare ones.
    static bool isRare(int reward) { return reward == 2 || reward >= kRewards - 1; }
    static Value times(const Dictionary& reward, int factor) {
        Dictionary more = reward.copy();
        // A reward's amount is either the value itself or, in a dictionary, its "num". With factor
        // 4 an amount of 3 becomes 12.
        if (!more["value"].isDictionary()) more.set("value", more.number("value") * factor);
        else more.dictionary("value").set("num", more.dictionary("value").number("num") * factor);
        return more;
    }

    double left() const { return std::max(0.0, free_ - host_.worldTime()); }
    void fill() {
        std::vector<int> all(kRewards);
        for (int i = 0; i < kRewards; ++i) all[i] = i + 1;
        // Shuffling all the numbers and taking the first six keeps a reward from lying in the bag
        // twice.
        std::shuffle(all.begin(), all.end(), random_);
        rewards_.assign(all.begin(), all.begin() + kPlaces);
    }

    LocalHost& host_;
    std::vector<int> rewards_;
    double free_;
    int rate_ = 1;
    // The fixed seed gives the same sequence of draws each time the object is made.
    std::mt19937 random_{11};
};

const ServerPart<LuckyBags> part{{"luckyBag.info", &LuckyBags::tell},
                                 {"luckyBag.openLuckyBag", &LuckyBags::open},
                                 {"luckyBag.flushLuckyBag", &LuckyBags::renew},
                                 {"luckyBag.doubleRandom", &LuckyBags::multiply}};

}  // namespace
