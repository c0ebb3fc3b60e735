// From a buy button to the host's payment, and the screens of the store by their keys.
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Director.h"
#include "engine/UnderFinger.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PackContents.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/MonthCardRecord.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ServerInfo.h"

namespace {

/// Payments outlive a login, so they name their player.
std::string paymentKey(const std::string& packId) { return GlobalData::playerInfo().uid() + " " + packId; }

}  // namespace

// Binding is checked before anything is noted, and `beginPayment` notes the purchase before the
// host is called, so an answer finds the note already there. False means that the host was not
// asked to pay.
bool LiBaoController::callPayment(const std::string& packId, std::optional<int> touchPos) {
    if (!checkCanPayWithBind()) return false;
    const GiftPackPtr pack = getGoldExchangeItemById(packId);
    std::optional<int> option;
    if (pack && pack->options) option = LibaoCommonFunc::chosenOption(*pack) - 1;  // the host counts from 0
    if (!beginPayment(packId)) return false;
    LuaController::callPayment(packId, option);
    // Without a touch position the log carries the text "-1", otherwise the number itself.
    // "isOptions" is the same number that the host gets, so the first option is logged as 0.
    Dictionary log{{"itemId", packId}, {"time", getWorldTime()}, {"pos", touchPos ? Value(*touchPos) : Value("-1")}};
    if (option) log.set("isOptions", *option);
    postEventLog(LOG_LIBAO_PAY, log);
    return true;
}

// Only a pack that is still found and differs from `shown` gives false; one that is no longer
// listed passes. On a difference `shown` is replaced through the reference, so the next press is
// compared with the offer the player now sees.
bool LiBaoController::isAsShown(GiftPackPtr& shown, Node& seller) const {
    const GiftPackPtr now = getGoldExchangeItemById(shown->id);
    if (!now || now->isSameOffer(*shown)) return true;
    shown = now;
    underFinger::changedByItself(seller);
    LuaController::flyHint(getLang("changed_meanwhile"));
    return false;
}

bool LiBaoController::beginPayment(const std::string& packId) {
    const GiftPackPtr pack = getGoldExchangeItemById(packId);
    // Cards are bought time and again, but not while they run.
    const bool runs = pack && (pack->type == GiftPack::kMonthlyCard || pack->type == GiftPack::kSubscription);
    // Packs that leave here get no note in `payments_`, so `isBeingPaid` doesn't hold back a
    // second purchase of them. A pack that isn't found doesn't leave here and goes through the
    // checks below.
    if (pack && !runs && (pack->type == GiftPack::kPopupGold || pack->only_once == "0")) return true;
    // A card that is running is not sold before its last day. The host's own record may see that day later.
    const MonthCardPtr card = pack && pack->type == GiftPack::kMonthlyCard ? monthCards().getCard(packId) : nullptr;
    // Where `monthCards` knows the card, `canReward` decides alone. In every other case,
    // subscriptions and unknown packs among them, the host's record is asked.
    const bool isRunning =
        card ? card->canReward() : MonthCardRecord(GlobalDataCtr::getMonthCardInfoList()[packId]).getBuy();
    if (isRunning || isBeingPaid(packId)) {
        LuaController::flyHint(getLang(isRunning ? "month_card_running" : "pack_being_paid"));
        return false;
    }
    // Noted on the Director's clock, which `isBeingPaid` reads too. Paying again after the time
    // has run out overwrites the old note.
    payments_[paymentKey(packId)] = Director::getInstance().now();
    // One observer serves all purchases. `payObserver_` is both the sign that it is registered and
    // the object it is registered under.
    if (payObserver_) return true;
    payObserver_ = std::make_shared<Object>();
    for (const Notification& answer : {PAYMENT_COMMAND_RETURN, MSG_PAY_FAILED}) {
        CCSafeNotificationCenter::registerScriptObserver(
            payObserver_.get(),
            [](const Value& id) {
                // Not every answer says which purchase it means.
                auto& payments = getInstance().payments_;
                // An answer without an id lifts the notes of all purchases, since keeping them
                // would block packs whose payment may be over.
                if (id.text().empty()) payments.clear();
                else payments.erase(paymentKey(id.text()));
            },
            answer);
    }
    return true;
}

bool LiBaoController::isBeingPaid(const std::string& packId) const {
    // Some purchases are given up without a word; others take their time, and must not be paid for twice.
    constexpr double kLongest = 60;
    // A note made at 100 blocks the pack until just before 160; at 160 it may be paid for again.
    // Expired notes stay in the map but no longer count.
    const auto* payment = findIn(payments_, paymentKey(packId));
    return payment && Director::getInstance().now() < *payment + kLongest;
}

// Binding is demanded only if the switch is open and the analytic ID is "cn1". An unbound player
// is then sent to the account window, and the purchase has to be started anew.
bool LiBaoController::checkCanPayWithBind() {
    const bool mustBind = isFunOpenByKey("account_switch") && GlobalDataCtr::getAnalyticID() == "cn1";
    if (!mustBind || GlobalData::checkHasBindWeibo()) return true;
    LuaController::openPopViewInLua({{"name", "SetAccountNextView"}, {"type", "3"}});
    return false;
}

// This forgets the popups marked so far, so it has to come before `markViewNeedDel`. With the
// function closed the flag stays false, and `closeForPurchase` closes everything.
void LiBaoController::setIsNeedRemoveMarkView(bool onlyMarked) {
    viewsNeedDelAfterPay_.clear();
    isNeedRemoveMarkView_ = onlyMarked && isFunOpenByKey("doNotGo2MainAfterPay");
}

// Taking the popup out first keeps it in the list once, however often it is marked. The list
// doesn't keep popups alive.
void LiBaoController::markViewNeedDel(const NodePtr& popup) {
    unmarkViewNeedDel(popup.get());
    viewsNeedDelAfterPay_.push_back(popup);
}

void LiBaoController::unmarkViewNeedDel(const Node* popup) {
    std::erase_if(viewsNeedDelAfterPay_,
                  [&](const auto& marked) { return marked.expired() || marked.lock().get() == popup; });
}

// The marks only give a number: as many popups are closed from the top as marked ones are still on
// screen. With two of three marks still shown, the two topmost go, so the marked ones have to lie
// on top. The list is emptied on the way, and a second call closes nothing.
int LiBaoController::doRemoveViewNeedDel() {
    int count = 0;
    for (const auto& marked : std::exchange(viewsNeedDelAfterPay_, {})) {
        // The player may have closed it himself.
        const NodePtr popup = marked.lock();
        if (popup && popup->getParent()) ++count;
    }
    for (int i = 0; i < count; ++i) PopupViewController::removeLastPopupView();
    return count;
}

// The choice holds for one purchase: after it the flag is reset, and the next one closes all
// popups unless `setIsNeedRemoveMarkView` is called again.
void LiBaoController::closeForPurchase() {
    if (isNeedRemoveMarkView_) {
        doRemoveViewNeedDel();
        setIsNeedRemoveMarkView(false);
    } else {
        PopupViewController::removeAllPopupView();
    }
}

// Some keys open a screen, others only change state or pass data on. An unknown key, or data of
// the wrong kind for the last two, does nothing.
void LiBaoController::showLiBaoView(std::string_view newKey, const Value& data) {
    if (newKey == "showExchangePopup") {
        if (!goldExchangeListInit_ || !hasItemByType(GiftPack::kShopPack)) return;
        openDialog("LibaoCommonPopupView");
    } else if (newKey == "showGoldBuyPanel") {
        if (GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL) return;
        // The order decides when both switches are open: the tab groups win over the falls.
        openFull(isFunOpenByKey("libao_tab_group_show") ? "LibaoTabGroupView"
                 : isFunOpenByKey("libao_falls_show")   ? "LibaoFallsView"
                                                        : "LuaGoldExchangeView_NEW");
    } else if (newKey == "setFirstPaySign") {
        // Only the text "1" sets the sign; other data, or none, clears it.
        firstPaySign = data.isText() && data.text() == "1";
    } else if (newKey == "onRefreshGroupExchangeData") {
        if (data.isDictionary()) onRefreshGroupExchangeData(data.dictionary());
    } else if (newKey == "checkHasGoldItemByShowType" && data.isDictionary()) {
        checkHasGoldItemByDict(data.dictionary());
    }
}

bool LiBaoController::checkHasGoldItemByDict(Dictionary question) const {
    // A question without "showType" asks about type "0".
    const bool result = checkHasGoldItemByShowType(question.text("showType", "0"));
    question.set("result", result);
    return result;
}
