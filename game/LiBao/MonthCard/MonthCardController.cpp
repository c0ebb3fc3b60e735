/*
 * Keeps the player's cards by item id together with the time of the next daily reset, and builds
 * from them the rows that lists show. The host's orders bring the data in. Reads go through
 * getMonthCardList, which first begins a new day if the reset has passed, so a card collected
 * yesterday isn't taken for collected today. A claim carries the reset time known when it was
 * sent, and onClaimed compares that with the present one to tell which day was paid. The records
 * are shared, so a change made here shows in rows already built.
 */
#include "game/LiBao/MonthCard/MonthCardController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PackContents.h"
#include "game/utility/WelfareTips.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/HostObject.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

namespace {

class MonthCardRewardCommand : public LuaCommandBase {
public:
    explicit MonthCardRewardCommand(const std::string& itemId)
        : LuaCommandBase("mCard.reward"), dayEnd_(monthCards().getTomorrowTime()) {
        putParam("itemId", itemId);
    }

protected:
    void onReply(const Dictionary& params) override {
        if (params.has("reward")) createTableFlyReward(params.array("reward"));
        monthCards().onClaimed(getData().text("itemId"), dayEnd_);
    }

private:
    // Fixed when the command is made, because the reset may pass before the reply arrives.
    double dayEnd_;
};

// Names a claim both when it is sent and when isClaiming asks for it. The two must agree, or a
// waiting claim isn't found.
std::string claimOf(const std::string& itemId) { return "monthly card " + itemId; }

/// While a card of several pays, only that one is shown. What wasn't collected today goes first.
void choose(MonthCardGroup& group) {
    std::vector<MonthCardEntry>& tiers = group.data;
    const auto waits = [](const MonthCardEntry& entry) {
        return entry.monthData->canReward() && !entry.monthData->mAccepted;
    };
    const auto pays = [](const MonthCardEntry& entry) { return entry.monthData->canReward(); };
    // Two passes, so that an uncollected card wins even when a collected one stands before it.
    auto shown = std::find_if(tiers.begin(), tiers.end(), waits);
    if (shown == tiers.end()) shown = std::find_if(tiers.begin(), tiers.end(), pays);
    if (shown != tiers.end()) {
        group.canReward = true;
        group.mAccepted = shown->monthData->mAccepted;
        // The braces copy the entry before the old contents go. After this, shown points nowhere,
        // so its state is read first.
        tiers = {*shown};
        return;
    }
    if (tiers.size() == 1) group.mAccepted = tiers.front().monthData->mAccepted;
    // Compared as numbers, since as text 9.99 would come after 19.99. The dearest ends up last,
    // where MonthCardCell takes the entry that stands for the group. Equal prices keep the order
    // of their ids.
    std::stable_sort(tiers.begin(), tiers.end(), [](const MonthCardEntry& a, const MonthCardEntry& b) {
        return tonumber(a.goldItem->dollar) < tonumber(b.goldItem->dollar);
    });
}

}  // namespace

void MonthCardController::monthCardOrders(std::string_view order, const Value& data) {
    if (order == "initMonthLyCards") {
        if (data.isDictionary()) initMonthLyCards(data.dictionary());
    } else if (order == "MonthCardView") {
        openFull("MonthCardView");
    } else if (order == "updateBuyCard") {
        if (const MonthCardPtr card = getCard(data.text())) card->buyCard();
    } else if (order == "checkGrowthState") {
        growthFund().onPayFinished(data.text());
    }
}

void MonthCardController::initMonthLyCards(const Dictionary& data) {
    // Without a new time in the data the known one stays.
    tomorrowTime_ = data.number("tomorrow", tomorrowTime_);
    // Only a full list of cards clears the old ones. Data with subscriptions alone is added to
    // what is there.
    if (data.has("monthLyCards")) {
        cards_.clear();
        getTomorrowTime();
    }
    addCards(data.array("monthLyCards"));
    addCards(data.array("subscriptions"));
}

void MonthCardController::addCards(const Array& list) {
    for (const Dictionary& entry : list.records()) {
        const auto card = std::make_shared<MonthCardInfo>(entry);
        // An entry without an id is dropped, and a later one with the same id replaces the
        // earlier. Subscriptions are added last, so they win.
        if (!card->mItemId.empty()) cards_[card->mItemId] = card;
    }
}

const std::map<std::string, MonthCardPtr>& MonthCardController::getMonthCardList() {
    beginDayWhenDue();
    return cards_;
}

MonthCardPtr MonthCardController::getCard(const std::string& itemId) {
    const auto& list = getMonthCardList();
    return valueIn(list, itemId);
}

void MonthCardController::sortCards(std::vector<MonthCardGroup>& list) {
    // 2 for a reward that waits, 1 for a card that doesn't pay, 0 for one collected today. The
    // higher rank goes first, then the greater m_sortorder.
    const auto rank = [](const MonthCardGroup& row) { return !row.canReward ? 1 : row.mAccepted ? 0 : 2; };
    std::stable_sort(list.begin(), list.end(), [&](const MonthCardGroup& a, const MonthCardGroup& b) {
        if (rank(a) != rank(b)) return rank(a) > rank(b);
        return a.data.front().goldItem->m_sortorder > b.data.front().goldItem->m_sortorder;
    });
}

std::vector<MonthCardGroup> MonthCardController::getGroupMonthCardList() {
    std::map<std::string, MonthCardGroup> groups;
    for (const auto& [id, card] : getMonthCardList()) {
        const GiftPackPtr pack = packs().getGoldExchangeItemById(id);
        // Leaves out subscriptions and cards without a pack. A group comes into being only with
        // its first card, so none is empty, as choose and sortCards need.
        if (pack && pack->type == GiftPack::kMonthlyCard) groups[pack->group].data.push_back({card, pack});
    }
    std::vector<MonthCardGroup> list;
    for (auto& [id, group] : groups) {
        // Must come before the sorting, which ranks by the canReward and mAccepted set here.
        choose(group);
        list.push_back(std::move(group));
    }
    sortCards(list);
    // The icon counts by this list, too.
    if (!std::exchange(isTellingIcon_, true)) {
        CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_FAST);
        isTellingIcon_ = false;
    }
    return list;
}

double MonthCardController::getTomorrowTime() {
    // Zero or less means not known yet.
    if (tomorrowTime_ <= 0) tomorrowTime_ = GlobalDataCtr::getTomorrowTime();
    return tomorrowTime_;
}

void MonthCardController::resetAllMonthCardLIst() {
    // The player may have been away for days.
    const double passed = std::floor((getTimeStamp() - getTomorrowTime()) / SEC_OF_DAY);
    tomorrowTime_ += (std::max(0.0, passed) + 1) * SEC_OF_DAY;
    for (const auto& [id, card] : cards_) card->resetCard();
    tellWelfareTips("integrateMonthCard");
}

void MonthCardController::beginDayWhenDue() {
    // With no cards the time stays behind, and the first read after some arrive catches up for all
    // the days at once.
    if (!cards_.empty() && getTimeStamp() >= getTomorrowTime()) resetAllMonthCardLIst();
}

void MonthCardController::getMonthcardReward(const std::string& itemId) {
    // Must come before the command, which notes the reset time. With the old time, a reward asked
    // for just after the reset would pass for yesterday's, and onClaimed would open the card
    // again.
    monthCards().beginDayWhenDue();
    std::make_shared<MonthCardRewardCommand>(itemId)->send({.about = claimOf(itemId)});
}

bool MonthCardController::isClaiming(const std::string& itemId) { return isAwaited(claimOf(itemId)); }

void MonthCardController::onClaimed(const std::string& itemId, double dayEnd) {
    // getCard begins a new day if one is due, so the reset time compared below is the present one.
    if (const MonthCardPtr card = getCard(itemId)) {
        card->addTime();
        // Yesterday's reward, answered today: today's still waits.
        if (dayEnd < getTomorrowTime()) card->resetCard();
    }
    syncMonthCardData(itemId, "addTime");
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_SHOW_COMMAND, itemId);
}

void MonthCardController::syncMonthCardData(const std::string& itemId, std::string_view operation) {
    HostRef(GlobalDataCtr::getMonthCardInfoList()[itemId]).call(operation);
}

bool MonthCardController::buyWithOption(const std::string& itemId, int option) {
    if (!packs().beginPayment(itemId)) return false;
    // Stores the choice only when it differs from the one kept.
    if (option != LibaoCommonFunc::getGroupIndexById(itemId)) LibaoCommonFunc::setGroupIndexById(itemId, option);
    const int counted = option - 1;  // the host counts from 0
    LuaController::callPayment(itemId, counted);
    postEventLog(LOG_LIBAO_PAY, {{"itemId", itemId},
                                 {"time", getWorldTime()},
                                 {"isOptions", counted},
                                 {"pos", static_cast<int>(LiBaoController::kMonthlyCard)}});
    return true;
}
