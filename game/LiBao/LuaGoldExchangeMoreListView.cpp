#include "game/LiBao/LuaGoldExchangeMoreListView.h"

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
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

LiBaoController& packs() { return LiBaoController::getInstance(); }

const ScreenRows screens{
    {"LuaGoldExchangeMoreListView",
     [](const Args& args) {
         return LuaGoldExchangeMoreListView::create(packs().getGoldExchangeItemById(args.text(0)), args.boolean(1));
     },
     {"9107"}},
};

}  // namespace

std::shared_ptr<LuaGoldExchangeMoreListView> LuaGoldExchangeMoreListView::create(GiftPackPtr pack, bool isSmallType) {
    if (!pack) return nullptr;
    auto view = std::make_shared<LuaGoldExchangeMoreListView>();
    if (!Lua_GoldExchangeMoreListView_ui::create(*view)) return nullptr;
    view->pack_ = std::move(pack);
    view->isSmallType_ = isSmallType;
    view->contents_ = std::make_unique<PackContents>(
        PackContents::Style{.showType = LuaGoldExchangeCommonCell::kInDialog,
                            .cellHeight = 80,
                            .shineHeight = 80,
                            .choose = [self = view.get()] { self->onTouchGroupMoreBtn(); }});
    view->initViewData();
    Button* buy = view->ui->m_costBtn;
    view->offer_.explainBehind(*buy);
    if (const NodePtr light = ButtonLightEffect::create(buy->getContentSize(), {255, 255, 255})) {
        light->setPosition(buy->getContentSize().width / 2, buy->getContentSize().height / 2);
        buy->addChild(light);
    }
    view->watchOutside(view->ui->m_buildBG);
    packs().markViewNeedDel(view);
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_STOP_SCROLL);
    return view;
}

void LuaGoldExchangeMoreListView::onEnter() {
    CCSafeNotificationCenter::observe(this, {GOLDEXCHANGE_SHOW_REFRESH, kGiftPacksChanged}, [this] {
        if (const GiftPackPtr now = packs().getGoldExchangeItemById(pack_->id)) pack_ = now;
        initViewData();
    });
    scheduleInScene([this](float) { updateBuyState(); }, 1);
}

/// However it is closed, banners may turn their pages again, and a later purchase has nothing to close here.
void LuaGoldExchangeMoreListView::onCleanup() {
    packs().unmarkViewNeedDel(this);
    if (isSmallType_) packs().setIsNeedRemoveMarkView(false);
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL);
}

void LuaGoldExchangeMoreListView::initViewData() {
    const GiftPack& pack = *pack_;
    offer_.show(pack_);
    ui->m_titleLabel->setString(getLang(pack.name));
    ui->m_getLabel->setString(getLang("115073", ""));
    ui->m_goldNumText->setString(pack.gold_doller);
    const bool wasDearer = pack.oldprice > 0;
    ui->m_oldPriceLabel->setVisible(wasDearer);
    ui->m_oldPriceSign->setVisible(wasDearer);
    ui->m_oldPriceLabel->setString(LuaController::getDollarString(numberText(pack.oldprice)));
    strikeOut(*ui->m_oldPriceSign, *ui->m_oldPriceLabel);
    ui->m_newPriceLabel->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    ui->m_soleOutSpr->setVisible(pack.bought);
    ui->m_newPriceLabel->setVisible(!pack.bought);
    updateBuyState();
    ui->m_saleNode->setVisible(!pack.percent.empty());
    ui->m_pLabelSaleCenter1->setString(pack.percent + "%");
    ui->m_pTxtSaleCenter1->setString("SALE");
    contents_->show(*ui->m_infoList, pack);
}

void LuaGoldExchangeMoreListView::updateBuyState() {
    ui->m_costBtn->setEnabled(offer_.canBeBought());
    const bool isOver = !pack_->bought && !offer_.isOnSale();
    ui->m_descLabel->setString(isOver                    ? getLang("pack_over")
                               : pack_->only_once == "1" ? getLang("101224")
                                                         : std::string());
}

void LuaGoldExchangeMoreListView::onTouchGroupMoreBtn() {
    PopupViewController::addPopupView(LibaoGroupMoreListView::create(pack_));
}

void LuaGoldExchangeMoreListView::onClickCostBtn() {
    if (!offer_.confirm()) return;
    const std::string id = pack_->id;
    packs().closeForPurchase();
    packs().callPayment(id, isSmallType_ ? LiBaoController::kDetailListOfSmallBanner : LiBaoController::kDetailList);
}
