// The travelling merchant's trade: he asks for some of one item and gives another for it. The host keeps the offer.
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "MerchantexchangeViewLua_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/utility/ItemRow.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/GameController.h"
#include "host/MerchantExchangeController.h"
#include "host/MerchantTools.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

/// The host takes in every answer, a refusal too.
template <void (*takeIn)(const Dictionary& reply)>
class TradeCommand : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    void onReply(const Dictionary& reply) override { takeIn(reply); }
    void errorCallBack(const Dictionary& reply) override { takeIn(reply); }
};

using MerchantExchangeCommand = TradeCommand<&MerchantExchangeController::endGetExchangeInfo>;
using ExchangeOperateYESCommand = TradeCommand<&MerchantExchangeController::endExchangeOperInfoYES>;
using ExchangeOperateNOCommand = TradeCommand<&MerchantExchangeController::endExchangeOperInfoNO>;

void askForTrade() { std::make_shared<MerchantExchangeCommand>("trade.info")->send(); }
void trade() { std::make_shared<ExchangeOperateYESCommand>("trade.exchange")->send(); }
void refuseTrade() { std::make_shared<ExchangeOperateNOCommand>("trade.cancel")->send(); }

// The requests are offered by name; the view below doesn't call them itself but goes through
// MerchantExchangeController.
const HostFunctionRows functions{{"MerchantExchangeCommand", answers<&askForTrade>},
                                 {"ExchangeOperateYESCommand", answers<&trade>},
                                 {"ExchangeOperateNOCommand", answers<&refuseTrade>}};

/// How much of a resource an item holds.
void showAmount(int item, Label& label, Node& ground) {
    constexpr int kHoldsAmount = 3;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(item);
    // Only a tool of type 3 has its para shown as an amount; for others the text stays empty,
    // which clears the label and hides its ground.
    const std::string amount = tool.type() == kHoldsAmount ? tool.getPara() : "";
    label.setString(amount.empty() ? "" : CC_ITOA_K(tonumber(amount)));
    ground.setVisible(!amount.empty());
    ground.setColor(CCCommonUtilsForLua::getItemColor(tool.color()));
}

// Shows the offer that MerchantExchangeController holds and passes the player's decision back to
// it. The view doesn't change the offer itself: it waits for the host's notifications, redraws
// when an offer arrives and closes when the decision is answered.
class MerchantExchangeView : public PanelPopup {
public:
    static std::shared_ptr<MerchantExchangeView> create();

    void onEnter() override;
    void onExit() override;
    /// Beside the panel, and on what is traded: whoever lets go beside it leaves.
    bool onTouchBegan(float x, float y) override {
        return !isTouchInside(ui->m_bgN, x, y) || isTouchInside(ui->m_leftN, x, y) || isTouchInside(ui->m_rightN, x, y);
    }
    void onClickButtonYes();
    void onClickButtonNo();

    std::shared_ptr<MerchantexchangeViewLua_ui> ui;

private:
    void showOffer();
    void showBargain(bool isBargain);

    /// The offer as the host told it.
    std::string shown_;
    // Shown and taken away by notifications; onExit also removes it, in case the view goes while
    // an answer is still out.
    WaitInterface waiting_;
};

const ScreenRows screens{{"MerchantExchangeView", creates<&MerchantExchangeView::create>}};

std::shared_ptr<MerchantExchangeView> MerchantExchangeView::create() {
    auto view = std::make_shared<MerchantExchangeView>();
    if (!MerchantexchangeViewLua_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_bgN, Closes::ReleasedOutside);
    const auto& ui = *view->ui;
    ui.m_btnleftB->setTitle(getLang("113209"));
    ui.m_btnrightB->setTitle(getLang("113208"));
    // Before the offer is there nothing can be decided.
    ui.m_btnleftB->setEnabled(false);
    // showOffer enables both again, and is the only place that does.
    ui.m_btnrightB->setEnabled(false);
    return view;
}

void MerchantExchangeView::onEnter() {
    // The observers come before the request below, so that an answer or a waiting sign that comes
    // at once isn't missed.
    CCSafeNotificationCenter::observe(this, MSG_MERCHANT_EXCHANGE_GET, [this] {
        showOffer();
        // The buttons are reported only when an offer comes in while the view is open, not when
        // onEnter shows one already held.
        for (Node* button : {ui->m_btnleftB, ui->m_btnrightB}) underFinger::changedByItself(*button);
    });
    // Closing after a trade waits for this message; onClickButtonYes doesn't close the view itself
    // once its request is out.
    CCSafeNotificationCenter::observe(this, MSG_METCHANT_EXCHANGE_YESNO, [this] { closeSelf(); });
    CCSafeNotificationCenter::observe(this, SHOW_CUR_WAITE, [this] { waiting_.show(ui->m_bgN); });
    CCSafeNotificationCenter::observe(this, DEL_CUR_WAITE, [this] { waiting_.remove(); });
    // An empty text means that no offer is held yet: the view stays with its buttons off until
    // MSG_MERCHANT_EXCHANGE_GET. A text that is held goes through praseStrInfo before showOffer
    // reads the ids and counts.
    if (MerchantExchangeController::strInfo().empty()) return MerchantExchangeController::startGetExchangeInfo();
    MerchantExchangeController::praseStrInfo();
    showOffer();
}

void MerchantExchangeView::onExit() {
    waiting_.remove();
    // Sent on every way out, whether the player traded, refused or just left.
    CCSafeNotificationCenter::postNotification(TRADE_OK_RESUME);
}

void MerchantExchangeView::showOffer() {
    // Kept for onClickButtonNo, which compares it with the offer held when the player confirms.
    shown_ = MerchantExchangeController::strInfo();
    ui->m_btnleftB->setEnabled(true);
    ui->m_btnrightB->setEnabled(true);
    const auto show = [](int item, int count, Node* slot, Label* number) {
        LibaoCommonFunc::createItemInfoShow({R_GOODS, item},
                                            {.iconNode = slot, .iconSize = slot->getContentSize().width});
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(item);
        setItemTip(*slot, ItemTip{.name = tool.getName(), .text = getLang(tool.des()), .reach = kAnyDistance});
        number->setString(CC_ITOA(count));
    };
    // The names run from the player's side: haveToolId is what he gives and haveToolNum how many,
    // while exchangeId and exchangeNum are what he gets.
    const int given = MerchantExchangeController::haveToolId(), needed = MerchantExchangeController::haveToolNum();
    show(given, needed, ui->m_leftN, ui->m_leftlabelL);
    show(MerchantExchangeController::exchangeId(), MerchantExchangeController::exchangeNum(), ui->m_rightN,
         ui->m_rightlabelL);
    showAmount(given, *ui->m_leftAmount, *ui->m_leftAmountBg);
    showAmount(MerchantExchangeController::exchangeId(), *ui->m_rightAmount, *ui->m_rightAmountBg);
    const int held = ToolController::getToolInfoByIdForLua(given).getCNT();
    ui->m_lefthaveL->setString(getLang("113207", held));
    // Holding exactly enough isn't short: with 5 needed, 4 is red and 5 is not.
    ui->m_lefthaveL->setColor(held < needed ? Color3{200, 0, 0} : colors::kInk);
    showBargain(MerchantExchangeController::isSuperValue());
}

void MerchantExchangeView::showBargain(bool isBargain) {
    ui->m_superValue->setVisible(isBargain);
    // Cleared before the check, since the view may show a second offer, and an ordinary one after
    // a bargain must lose the effects.
    ui->m_particleNode->removeAllChildren();
    ui->m_rightGlowNode->removeAllChildren();
    if (!isBargain) return;
    addParticles(*ui->m_particleNode, "BusinessIcon_", 3);
    addParticles(*ui->m_rightGlowNode, "BusinessIcon_", 1, 3);
}

void MerchantExchangeView::onClickButtonYes() {
    // When the trade can't be made, nothing is sent. Confirming the dialog and closing it run the
    // same callback, and both leave the view.
    if (!MerchantExchangeController::isToolCanExchange()) {
        const auto leave = tied(this, [this] { closeSelf(); });
        return YesNoDialog::show(getLang("113214"), leave).setCloseCallback(leave);
    }
    CCSafeNotificationCenter::postNotification(TRADE_NO_STATE);
    MerchantExchangeController::startExchangeOperInfoYES();
}

void MerchantExchangeView::onClickButtonNo() {
    // Runs when the player confirms, not when he clicks the button, and the offer may have been
    // replaced while the dialog stood open. If the texts differ, the view closes without a
    // refusal.
    const auto refuse = tied(this, [this] {
        // The next day's offer isn't sent away unseen.
        if (MerchantExchangeController::strInfo() == shown_) {
            CCSafeNotificationCenter::postNotification(TRADE_NO_STATE);
            MerchantExchangeController::startExchangeOperInfoNO();
        }
        closeSelf();
    });
    // Confirming refuses the offer; the no button only closes the view and leaves the offer
    // standing.
    const YesNoDialog dialog = YesNoDialog::show(
        getLang("113210"), refuse, {.gold = "0", .canShowMulti = true, .no = tied(this, [this] { closeSelf(); })});
    dialog.showCancelButton();
    dialog.setYesButtonTitle("113211");
    dialog.setNoButtonTitle("113212");
    dialog.setCloseOnNoButton(true);
}

}  // namespace
