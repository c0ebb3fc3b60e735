// Sells the subscription.
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "Lua_subscribeCardView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/MonthCardRecord.h"
#include "host/Notifications.h"
#include "host/PayController.h"

namespace {

// Feeds both the label and the tap, so the link opens the address that it shows.
std::string policyAddress() { return fieldOf("privacy_policy", "address"); }

class LuaSubscribeView : public PanelPopup {
public:
    static std::shared_ptr<LuaSubscribeView> create();

    void initSubscibeView();
    void onConfirmClick();
    void onRestoreClick();
    void onTipBtnClick();
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<Lua_subscribeCardView_ui> ui;

private:
    void showTexts();
    void addDescription();
    void showLink();
    bool isExplaining() const { return description_ && description_->isVisible(); }
    // Where showLink has hidden the link, as on Android, no point counts as on it, though its
    // touch area still has a place.
    bool isOnLink(float x, float y) const {
        return ui->m_urlNode->isVisible() && isTouchInside(ui->m_urlTouchNode, x, y);
    }

    // Null when there is no subscription on offer or the host keeps no record for it. Buying is
    // then off.
    GiftPackPtr pack_;
    // The background keeps this node alive as its child. Null when a text is missing or the panel
    // can't be made, so test it before use.
    Node* description_ = nullptr;
    bool isLinkPressed_ = false;
};

std::shared_ptr<LuaSubscribeView> LuaSubscribeView::create() {
    auto view = std::make_shared<LuaSubscribeView>();
    if (!Lua_subscribeCardView_ui::create(*view)) return nullptr;
    view->showTexts();
    view->showLink();
    view->addDescription();
    view->watchOutside(view->ui->m_bg);
    view->initSubscibeView();
    // A payment may end long after another screen has covered this one.
    const auto afterPayment = [view = view.get()](const Value&) {
        view->initSubscibeView();
        view->ui->m_confirmBtn->setEnabled(view->pack_ != nullptr);
    };
    // The handler captures a plain pointer, so being registered doesn't keep the view alive.
    CCSafeNotificationCenter::registerScriptObserver(view.get(), afterPayment, PAYMENT_COMMAND_RETURN);
    return view;
}

void LuaSubscribeView::showTexts() {
    // The loop adds i + 1, so the four gifts take the texts 9400574 to 9400577. A gift without a
    // label under the tag keeps what it has.
    constexpr int kBeforeFirstGift = 9400573;
    constexpr int kLabelTag = 2;
    const std::array gifts{ui->m_effectNode1, ui->m_effectNode2, ui->m_effectNode3, ui->m_effectNode4};
    for (int i = 0; i < static_cast<int>(gifts.size()); ++i) {
        if (auto* label = dynamic_cast<Label*>(gifts[i]->getChildByTag(kLabelTag)))
            label->setString(getLang(std::to_string(kBeforeFirstGift + i + 1)));
    }
    CCCommonUtilsForLua::setButtonTitle(ui->m_restoreBtn, getLang("9400628"));
}

void LuaSubscribeView::addDescription() {
    const std::string name = getLang("9400642"), text = getLang("9400643");
    const NodePtr panel = name.empty() || text.empty() ? nullptr : CommonItemDescNode::create();
    // With nothing to explain, the button that would open the explanation goes too, and
    // description_ stays null.
    if (!panel) return ui->m_tipBtn->setVisible(false);
    CommonItemDescNode::setItemNameAndContent(panel.get(), name, text);
    panel->setVisible(false);
    const Size size = ui->m_bg->getContentSize();
    panel->setPosition(size.width / 2, size.height / 2);
    ui->m_bg->addChild(panel, 1);
    description_ = panel.get();
}

/// One store's devices restore purchases by themselves, and ask for no link.
void LuaSubscribeView::showLink() {
    constexpr float kLinkHeight = 100;
    // Hiding the restore button frees its place, so the confirm button moves to x 0. Nothing below
    // runs here, and the link keeps no text.
    if (CCCommonUtilsForLua::isAndroid()) {
        ui->m_confirmBtn->setPositionX(0);
        // The casts give all elements one type. Without them the braced list has no type to
        // deduce.
        for (Node* part : {static_cast<Node*>(ui->m_restoreBtn), static_cast<Node*>(ui->m_tipBtn), ui->m_urlNode})
            part->setVisible(false);
        return;
    }
    ui->m_urlTipLbl->setString(getLang("107114"));
    ui->m_urlLbl->setString(policyAddress());
    // Must follow the text above, as the line is as wide as the label is now.
    ui->m_underline->setContentSize(ui->m_urlLbl->getContentSize().width, 1);
    // Background and frame grow by the same 100 that the content is raised, which leaves a strip
    // for the link: a frame 500 high becomes 600.
    for (Node* part : {ui->m_bg, static_cast<Node*>(ui->m_frame)})
        part->setContentSize(part->getContentSize().width, part->getContentSize().height + kLinkHeight);
    ui->m_contentNode->setPositionY(kLinkHeight);
}

// Reads the offer and the host's record anew, so it can be called whenever either may have
// changed. Only the first subscription is sold.
void LuaSubscribeView::initSubscibeView() {
    const GiftPacks all = packs().getExchangeItemByType(GiftPack::kSubscription);
    pack_ = all.empty() ? nullptr : all.front();
    const MonthCardRecord card =
        pack_ ? MonthCardRecord(GlobalDataCtr::getMonthCardInfoList()[pack_->id]) : MonthCardRecord();
    // An offer without a record counts as none. This must come before the price and the button,
    // which both go by pack_.
    if (!card) pack_ = nullptr;
    const bool isBought = card && card.getBuy();
    const std::string price = pack_ ? LuaController::getDollarString(pack_->dollar, pack_->product_id) : std::string();
    ui->m_confirmBtn->setEnabled(pack_ && !isBought);
    CCCommonUtilsForLua::setButtonTitle(ui->m_confirmBtn, getLang(isBought ? "169108" : "9450197"));
    ui->m_priceLbl->setString(isBought ? getLang("169108") : getLang("9400580", price));
}

void LuaSubscribeView::onConfirmClick() {
    if (isExplaining() || !pack_) return;
    // The offer has changed since it was drawn: show the new one and let the player press again,
    // rather than charge for something else.
    if (!packs().isAsShown(pack_, *this)) return initSubscibeView();
    if (!packs().beginPayment(pack_->id)) return;
    // Off while the payment runs. The handler that create registers for PAYMENT_COMMAND_RETURN
    // turns it on again.
    ui->m_confirmBtn->setEnabled(false);
    LuaController::callPayment(pack_->id);
}

void LuaSubscribeView::onRestoreClick() {
    if (isExplaining()) return;
    ui->m_restoreBtn->setEnabled(false);
    PayController::restoreIOSCompletedTransactions();
}

void LuaSubscribeView::onTipBtnClick() {
    if (description_) description_->setVisible(true);
}

bool LuaSubscribeView::onTouchBegan(float x, float y) {
    // A press beside the explanation only hides it.
    const bool hides = isExplaining() && isTouchInside(ui->m_bg, x, y) && !isTouchInside(description_, x, y);
    if (hides) description_->setVisible(false);
    // Set on each press, so an earlier one can't leave it true. The press that hides the
    // explanation doesn't also follow the link.
    isLinkPressed_ = !hides && isOnLink(x, y);
    // Claims the touch, without which onTouchEnded wouldn't be called.
    return true;
}

void LuaSubscribeView::onTouchEnded(float x, float y) {
    // Both press and release must be on the link, so sliding off it cancels.
    if (isLinkPressed_ && isOnLink(x, y)) GameController::goTurntoUrl(policyAddress());
}

const ScreenRows screens{
    {"LuaSubscribeView", creates<&LuaSubscribeView::create>},
};

}  // namespace
