// The lucky bag: six rewards, which come free once its time is over, or at once for gold.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

/// Another bag arrived, or how the present one stands.
constexpr Notification kLuckyBag{"MSG_REFRESH_HAPPYBAG_LIST"};
/// The present one has another multiplier.
constexpr Notification kLuckyBagRate{"MSG_REFRESH_RATE"};

struct LuckyBag {
    struct Item {
        /// A reward definition.
        std::string reward;
        bool isRare = false;
    };

    std::vector<Item> items = {};
    /// When it opens for free, in seconds; 0 when it does already.
    double endTime = 0;
    Value rate;
    /// What a multiplier and other rewards cost, in gold.
    int rateGold = 0, refreshGold = 0;
    /// So many seconds does one gold buy off.
    double cost = 0;
    /// Announced with the items when it is opened.
    Array more = {};

    double left() const;
    /// What it costs to open it now; nothing when gold can't.
    std::optional<int> price() const;
};

/// One thing that the bag holds, as it is shown.
struct LuckyBagEntry {
    Dictionary reward;
    bool isRare = false;
};

class ActivityTYController : public Controller<ActivityTYController> {
public:
    /// Nothing before it has arrived.
    const std::optional<LuckyBag>& bag() const { return bag_; }
    /// Counts the bags, so that a question knows whether it is still about the present one.
    int number() const { return number_; }
    /// Another bag is on its way.
    static bool isBusy();
    /// What is known of its contents, in the order in which it became known; a bag has six places.
    std::vector<LuckyBagEntry> entries();

    /// The present bag brings this, too.
    void addRewardData(const Value& reward);

    void openActivityThreeYearPopupView();

    /// Until the answer there is no bag.
    void ask();
    /// False while another bag is on its way: nobody has seen what it holds and costs.
    bool open();
    void refresh();
    void drawRate();

    // For the requests.
    /// How the bag stands. What was asked before a change that is still on its way says nothing new.
    void takeInfo(const Dictionary& reply);
    void praseHappyBag(const Dictionary& reply);
    void setRateScale(const Value& rate);
    /// Announces what a bag held.
    static void addReward(const LuckyBag& opened);

private:
    static std::vector<LuckyBagEntry> entriesOf(const LuckyBag& bag);

    std::optional<LuckyBag> bag_;
    int number_ = 0;
};

inline ActivityTYController& threeYears() { return ActivityTYController::getInstance(); }
