/*
 * Shows one pack in a popup with its contents, prices and buy button, and hands the purchase to
 * the pack controller. create does what is needed once, such as the button's light and the way to
 * the options, while initViewData can run again whenever the packs are refreshed or the shown pack
 * turns out to be out of date. While the popup is open the advertising banner stands still: create
 * stops it, and leaving the scene starts it again.
 */
#include "game/LiBao/LuaGoldExchangeMoreListView.h"

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/LiBao/LibaoGroupMoreListView.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "game/controller/LiBaoController.h"
#include "host/ButtonLightEffect.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"

namespace {

const ScreenRows screens{
    {"LuaGoldExchangeMoreListView",
     [](const Args& args) {
         // An id for which no pack is found ends in create's null check, and no popup opens.
         return LuaGoldExchangeMoreListView::create(packs().getGoldExchangeItemById(args.text(0)), args.boolean(1));
     },
     {"9107"}},
};

}  // namespace

std::shared_ptr<LuaGoldExchangeMoreListView> LuaGoldExchangeMoreListView::create(GiftPackPtr pack, bool isSmallType) {
    if (!pack) return nullptr;
    auto view = std::make_shared<LuaGoldExchangeMoreListView>();
    if (!Lua_GoldExchangeMoreListView_ui::create(*view)) return nullptr;
    // pack_ has to be set before initViewData, which reads it without a check.
    view->pack_ = std::move(pack);
    view->isSmallType_ = isSmallType;
    view->addWayToOptions();
    view->initViewData();
    Button* buy = view->ui->m_costBtn;
    if (const NodePtr light = ButtonLightEffect::create(buy->getContentSize(), {255, 255, 255})) {
        light->setPosition(buy->getContentSize().width / 2, buy->getContentSize().height / 2);
        buy->addChild(light);
    }
    view->watchOutside(view->ui->m_buildBG);
    // Registers the popup with the pack controller; touchedOutside takes it off again before
    // closing.
    packs().markViewNeedDel(view);
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_STOP_SCROLL);
    return view;
}

void LuaGoldExchangeMoreListView::onEnter() {
    CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_SHOW_REFRESH, [this] { initViewData(); });
    // However it closes, the banner below turns on.
    atExit([] { CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL); });
}

void LuaGoldExchangeMoreListView::touchedOutside() {
    packs().unmarkViewNeedDel(this);
    closeSelf();
}

// Runs once from create. Whether the button is seen is decided in initViewData, by hiding or
// showing the node that holds it.
void LuaGoldExchangeMoreListView::addWayToOptions() {
    const auto way = LibaoGroupShowView::createGetMoreGroupBtn(LibaoGroupShowView::Look::Green, getLang("9450001"));
    way->addHandler(
        kTouchUpInside, [this](Node*, int) { onTouchGroupMoreBtn(); }, "onTouchGroupMoreBtn");
    const Size row = ui->m_optionsNode->getContentSize();
    way->setPosition(row.width / 2, row.height / 2);
    ui->m_optionsNode->addChild(way);
}

void LuaGoldExchangeMoreListView::initViewData() {
    const GiftPack& pack = *pack_;
    ui->m_titleLabel->setString(getLang(pack.name));
    ui->m_getLabel->setString(getLang("115073", ""));
    ui->m_goldNumText->setString(pack.gold_doller);
    ui->m_oldPriceLabel->setString(LuaController::getDollarString(pack.oldprice));
    strikeOut(*ui->m_oldPriceSign, *ui->m_oldPriceLabel);
    ui->m_newPriceLabel->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    ui->m_soleOutSpr->setVisible(pack.bought);
    // A pack that is already bought can still be looked at, but its button is dead.
    ui->m_costBtn->setEnabled(!pack.bought);
    if (pack.only_once == "1") ui->m_descLabel->setString(getLang("101224"));
    ui->m_pLabelSaleCenter1->setString(pack.percent + "%");
    ui->m_pTxtSaleCenter1->setString("SALE");
    ui->m_optionsNode->setVisible(pack.options.has_value());
    showContents();
}

/// The way to the options takes its room from the list.
void LuaGoldExchangeMoreListView::showContents() {
    const Size area = ui->m_infoList->getContentSize();
    const float options = pack_->options ? ui->m_optionsNode->getContentSize().height : 0;
    const auto list = Node::create();
    // In an area 400 high with a way to the options of 60, the list gets 340; without options it
    // gets the full 400.
    list->setContentSize(area.width, area.height - options);
    // showContents runs at each refresh, so the former list has to go before the new one is added.
    ui->m_infoList->removeAllChildren();
    ui->m_infoList->addChild(list);
    contents_ = std::make_unique<PackContents>(
        PackContents::Style{.showType = LuaGoldExchangeCommonCell::kInDialog, .cellHeight = 80, .shineHeight = 80});
    contents_->show(*list, *pack_);
}

void LuaGoldExchangeMoreListView::onTouchGroupMoreBtn() {
    PopupViewController::addPopupView(LibaoGroupMoreListView::create(pack_));
}

void LuaGoldExchangeMoreListView::onClickCostBtn() {
    // If the pack no longer matches what is shown, nothing is bought and the popup is drawn
    // afresh, so that the player decides on the current terms.
    if (!packs().isAsShown(pack_, *this)) return initViewData();
    const std::string id = pack_->id;
    packs().closeForPurchase();
    // The last argument records where the purchase came from, a small banner or the usual list.
    packs().callPayment(id, isSmallType_ ? LiBaoController::kDetailListOfSmallBanner : LiBaoController::kDetailList);
}
