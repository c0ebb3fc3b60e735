// The player's monthly cards and subscriptions: what runs, what can be collected today, and how a card is bought.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/LiBao/MonthCard/MonthCardInfo.h"
#include "host/Value.h"

class MonthCardController : public Controller<MonthCardController> {
public:
    /// The host's orders.
    void monthCardOrders(std::string_view order, const Value& data);

    /// The player's cards, as the server lists them.
    void initMonthLyCards(const Dictionary& data);

    /// By item id; subscriptions too.
    const std::map<std::string, MonthCardPtr>& getMonthCardList();
    MonthCardPtr getCard(const std::string& itemId);
    std::vector<MonthCardGroup> getGroupMonthCardList();
    /// Those to collect from come first, then those for sale; those collected today come last.
    static void sortCards(std::vector<MonthCardGroup>& list);

    /// The next daily reset, on the clock of `getTimeStamp`.
    double getTomorrowTime();
    /// The reset has passed: each running card can be collected from again.
    void resetAllMonthCardLIst();

    /// Collects the day's reward.
    static void getMonthcardReward(const std::string& itemId);
    /// Its answer has yet to come.
    static bool isClaiming(const std::string& itemId);
    /// The server's answer. `dayEnd` is the reset that was to come when the player asked.
    void onClaimed(const std::string& itemId, double dayEnd);

    /// Has the host's own record of a card follow, by the name of its operation.
    static void syncMonthCardData(const std::string& itemId, std::string_view operation);

    /// Buys a card with one of its options, counted from 1. False when it can't be bought now; the player hears why.
    static bool buyWithOption(const std::string& itemId, int option);

private:
    void addCards(const Array& list);
    void beginDayWhenDue();

    std::map<std::string, MonthCardPtr> cards_;
    double tomorrowTime_ = 0;
    bool isTellingIcon_ = false;
};

inline MonthCardController& monthCards() { return MonthCardController::getInstance(); }
