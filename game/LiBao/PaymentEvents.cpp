// Host events and login steps of subscriptions, recharge events and banks.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Bank_new/BankController.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/Login.h"

namespace {

/// The purchase's result; a plain popup shows it while the art of the other one is missing.
void showPurchase(const Dictionary& purchase) {
    if (!openDialog("RechargeFeedBackView", {purchase})) openDialog("RechargeFeedBackDefaultView", {purchase});
}

const EventRows events{
    {"open_BigSellView", opensDialog<"TimeRewardView">},
    {"open_SubscribeView", opensDialogWithData<"LuaSubscribeView">},
    {"open_ActivityBankView", opensFullWithData<"ActivityBankView">},
    {"open_ConsumeActivityView", opensDialog<"ConsumeActivityView">},
    {"open_SevenDayPayView", opensFull<"SevenDayPayView">},
    {"open_BankMainView", ignoringData<[] { bank().openBankView(); }>},
    {"monthCardOrders", [](const Value& data, std::string_view key) { monthCards().monthCardOrders(key, data); }},
    {"fireRepayEvent", [](const Value& data, std::string_view key) { repay().fireEvent(key, data); }},
    {"onShowRechargeFeedBack", withData<showPurchase>},
};

const LoginRows steps{
    {LoginStep::GrowthFund, [](const Dictionary& login) { growthFund().initData(login); }},
    {LoginStep::GoldVow, [](const Dictionary& login) { goldVow().initData(login); }},
};

}  // namespace
