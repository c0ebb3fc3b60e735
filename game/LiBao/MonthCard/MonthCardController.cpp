#include "game/LiBao/MonthCard/MonthCardController.h"

#include "CommonLib/Openers.h"
#include "game/LiBao/GrowthFundController.h"

void MonthCardController::monthCardOrders(std::string_view order, const Value& data) {
    if (order == "initMonthLyCards") {
        if (data.isDictionary()) initMonthLyCards(data.dictionary());
    } else if (order == "MonthCardView") {
        openFull("MonthCardView");
    } else if (order == "updateBuyCard") {
        buyCard(data.text());
    } else if (order == "checkGrowthState") {
        GrowthFundController::getInstance().onPayFinished(data.text());
    }
}

void MonthCardController::initMonthLyCards(const Dictionary& data) {
    tomorrowTime_ = data.number("tomorrow", tomorrowTime_);
    if (data.has("monthLyCards")) cards_.clear();
    for (const char* list : {"monthLyCards", "subscriptions"}) {
        for (const Value& entry : data.array(list)) {
            const Dictionary card = entry.dictionary();
            const std::string id = card.text("itemId");
            if (!id.empty())
                cards_[id] = {card.boolean("available"), card.boolean("accepted"), card.integer("times"), card};
        }
    }
}

void MonthCardController::buyCard(const std::string& itemId) {
    const auto card = cards_.find(itemId);
    if (card == cards_.end() || card->second.active) return;
    card->second.active = true;
    card->second.accepted = false;
    card->second.times = 0;
}
