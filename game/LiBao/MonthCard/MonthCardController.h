// The player's monthly cards and subscriptions.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

struct MonthCard {
    bool active = false;
    bool accepted = false;
    int times = 0;
    /// The server's record.
    Dictionary data;
};

class MonthCardController : public Controller<MonthCardController> {
public:
    void monthCardOrders(std::string_view order, const Value& data);

    /// By item id.
    const std::map<std::string, MonthCard>& cards() const { return cards_; }

private:
    void initMonthLyCards(const Dictionary& data);
    void buyCard(const std::string& itemId);

    std::map<std::string, MonthCard> cards_;
    double tomorrowTime_ = 0;
};
