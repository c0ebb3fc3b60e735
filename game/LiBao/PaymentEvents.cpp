// Host events and login steps of subscriptions, recharge events and banks.
#include "CommonLib/Events.h"
#include "CommonLib/Lifecycle.h"
#include "CommonLib/Openers.h"
#include "game/Bank_new/BankController.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/bank/ActivityBankController.h"

namespace {

/// The purchase's result; a plain popup shows it while the art of the other one is missing.
void showPurchase(const Dictionary& purchase) {
    if (!openDialog("RechargeFeedBackView", {purchase})) openDialog("RechargeFeedBackDefaultView", {purchase});
}

const EventRow events[] = {
    {"open_BigSellView", opensDialog<"TimeRewardView">},
    {"open_SubscribeView", opensDialogWithData<"LuaSubscribeView">},
    {"open_ActivityBankView", opensFullWithData<"ActivityBankView">},
    {"open_ConsumeActivityView", opensDialog<"ConsumeActivityView">},
    {"open_SevenDayPayView", opensFull<"SevenDayPayView">},
    {"open_BankMainView", ignoringData<[] { BankController::getInstance().openBankView(); }>},
    {"monthCardOrders",
     [](const Value& data, std::string_view key) { MonthCardController::getInstance().monthCardOrders(key, data); }},
    {"fireRepayEvent",
     [](const Value& data, std::string_view key) { RepayController::getInstance().fireEvent(key, data); }},
};
const EventRows eventRows(EventTable::first(), events);

const EventRow moreEvents[] = {
    {"onPayUserRewardEvent",
     [](const Value& data, std::string_view key) { UserRewardController::getInstance().fireCommonEvent(key, data); }},
    {"onShowRechargeFeedBack", withData<showPurchase>},
};
const EventRows moreEventRows(EventTable::second(), moreEvents);

const LifecycleRow steps[] = {
    {Moment::LoginData, 220, [](const Dictionary& login) { GrowthFundController::getInstance().initData(login); }},
    {Moment::LoginData, 230, [](const Dictionary& login) { GoldVowController::getInstance().initData(login); }},
    {Moment::DataEnd, 10, [](const Dictionary&) { ActivityBankController::getInstance().getInvestBankState(); }},
    {Moment::Purge, 190, [](const Dictionary&) { MonthCardController::getInstance().purge(); }},
    {Moment::Purge, 310, [](const Dictionary&) { GrowthFundController::getInstance().purge(); }},
    {Moment::Purge, 320, [](const Dictionary&) { GoldVowController::getInstance().purge(); }},
    {Moment::Purge, 450, [](const Dictionary&) { RepayController::getInstance().purge(); }},
    {Moment::Purge, 460, [](const Dictionary&) { UserRewardController::getInstance().purge(); }},
};
const LifecycleRows stepRows(steps);

}  // namespace
