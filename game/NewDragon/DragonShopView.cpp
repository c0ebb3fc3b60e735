// The shop where dragon pieces are money: its goods have limits that start anew each day.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "DragonShopCell_ui.h"
#include "DragonShopView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ShopPurchase.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

namespace {

constexpr char kShop[] = "18";
constexpr int kBluePieces = 211095, kRedPieces = 211320;

using Good = std::shared_ptr<SellItemInfo>;

int currencyOf(const SellItemInfo& good) { return static_cast<int>(good.m_value_item); }
int purse(int currency) { return ToolController::getToolInfoByIdForLua(currency).getCNT(); }
bool canPay(const SellItemInfo& good) { return purse(currencyOf(good)) >= good.m_value_item_num; }

/// How many the player may buy and can pay for.
int mostOf(const SellItemInfo& good) {
    const double paid =
        good.m_value_item_num > 0 ? std::floor(purse(currencyOf(good)) / good.m_value_item_num) : good.getBuyCount();
    return static_cast<int>(std::max(0.0, std::min(good.getBuyCount(), paid)));
}

ShopPurchase::Terms termsOf(const SellItemInfo& good) {
    return {good.m_value_item_num, currencyOf(good), mostOf(good)};
}

}  // namespace

class DragonShopView : public PopupBaseView {
public:
    static std::shared_ptr<DragonShopView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onGoldButton() { LiBaoController::getInstance().showLiBaoView("showGoldBuyPanel", {}); }

    void buy(const std::string& sellId, Vec2 from) { purchase_->ask(sellId, from); }
    void showTip(const std::string& itemId, Vec2 at);
    void hideTip();
    bool isInList(float x, float y) const { return isTouchInside(ui->m_listTableView, x, y); }

    std::shared_ptr<DragonShopView_ui> ui;

private:
    void onRefresh();
    void update();

    std::shared_ptr<ShopPurchase> purchase_ = std::make_shared<ShopPurchase>(termsOf, MSG_DRAGON_STORE_CHANGE);
    NodePtr tip_;
    double nextReset_ = 0;
};

class DragonShopCell : public TableViewCell {
public:
    struct Row {
        Good good;
        DragonShopView* shop = nullptr;
    };

    static std::shared_ptr<DragonShopCell> create(int) {
        auto cell = std::make_shared<DragonShopCell>();
        if (!DragonShopCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        cell->setSwallowsTouches(false);
        return cell;
    }
    void refreshCell(const Row& row, int);
    void onGetClick() { row_.shop->buy(row_.good->m_id, ui->m_iconNode->convertToWorldSpace({})); }

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { row_.shop->hideTip(); }
    void onTouchCancelled(float, float) override { row_.shop->hideTip(); }

    std::shared_ptr<DragonShopCell_ui> ui;

private:
    void refreshData();

    Row row_;
    Vec2 start_;
};

std::shared_ptr<DragonShopView> DragonShopView::create() {
    constexpr float kCurrency = 0.5F;
    auto view = std::make_shared<DragonShopView>();
    if (!DragonShopView_ui::create(*view, 1)) return nullptr;
    const DragonShopView_ui& ui = *view->ui;
    CCLoadSprite::loadDynamicResourceByName("dragonNpc");
    for (const auto& [area, picture] : {std::pair{ui.m_bPicNode, "item1091.png"}, {ui.m_rPicNode, "item1125.png"}}) {
        const auto sprite = CCLoadSprite::createSprite(picture);
        if (!sprite) continue;
        sprite->setScale(kCurrency);
        area->addChild(sprite);
    }
    ui.m_dayLabel->setString(getLang("104950"));
    ui.m_timeWords->setString(getLang("102164"));
    ui.m_lblTitleRefresh->setString(getLang("150330"));
    view->addChild(view->purchase_);
    if (const auto advert = CCLoadSprite::createSprite("dragonShopAd.png")) ui.m_bgPicNode->addChild(advert);
    view->tip_ = CommonItemDescNode::create();
    if (view->tip_) {
        view->tip_->setVisible(false);
        ui.m_descNode->addChild(view->tip_);
    }
    return view;
}

void DragonShopView::onEnter() {
    UIComponent::showPopupView(1);
    CCSafeNotificationCenter::observe(
        this, {MSG_DRAGON_STORE_CHANGE, MSG_TOOL_CHANGE, ToolController::RetGetSellItemMsg}, [this] { onRefresh(); });
    scheduleInScene([this](float) { update(); }, 1);
    onRefresh();
    update();
}

void DragonShopView::onRefresh() {
    for (const auto& [label, item] : {std::pair{ui->m_bNumLabel, kBluePieces}, {ui->m_rNumLabel, kRedPieces}}) {
        if (ToolController::getToolInfoByIdForLua(item)) label->setString(CC_CMDITOA(purse(item)));
    }
    ui->m_goldNumLabel->setString(CC_CMDITOA(GlobalData::playerInfo().gold()));
    std::vector<DragonShopCell::Row> rows;
    for (const Good& good : ToolController::getSellItemsByScaleType(kShop)) rows.push_back({good, this});
    if (rows.empty()) CCCommonUtilsForLua::flyHint(getLang("140218"));
    else ui->updateTableViewDataSource<DragonShopCell>(ui->m_listTableView, std::move(rows));
}

void DragonShopView::update() {
    const double reset = GlobalDataCtr::getTomorrowTime();
    if (nextReset_ > 0 && reset > nextReset_) {
        nextReset_ = reset;
        ToolController::resetSellTimesByDayChange();
        return onRefresh();
    }
    nextReset_ = reset;
    ui->m_timeLabel->setString(format_time(reset - GlobalData::getTimeStamp()));
}

void DragonShopView::showTip(const std::string& itemId, Vec2 at) {
    constexpr float kAbove = 90;
    if (!tip_) return;
    CommonItemDescNode::setItemNameAndContent(tip_.get(), CCCommonUtilsForLua::getNameById(itemId),
                                              getLang(CCCommonUtilsForLua::getPropById(itemId, "description")));
    tip_->setPositionY(ui->m_descNode->convertToNodeSpace(at).y + kAbove);
    tip_->setVisible(true);
}

void DragonShopView::hideTip() {
    if (tip_) tip_->setVisible(false);
}

void DragonShopCell::refreshCell(const Row& row, int) {
    constexpr float kGround = 80, kIcon = 76;
    constexpr int kColor = 5;
    row_ = row;
    const SellItemInfo& good = *row.good;
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(kColor)), kGround);
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(good.m_item_id)), kIcon);
    ui->m_itemName->setString(CCCommonUtilsForLua::getNameById(good.m_item_id));
    ui->m_expTxt->setString("");
    ui->m_itemPrice->setString(CC_ITOA_K(good.m_value_item_num));
    ui->m_priceLogBlue->setVisible(currencyOf(good) == kBluePieces);
    ui->m_priceLogRed->setVisible(currencyOf(good) == kRedPieces);
    refreshData();
}

void DragonShopCell::refreshData() {
    const SellItemInfo& good = *row_.good;
    const bool isTotal = good.m_buy_times > 0;
    const double limit = isTotal ? good.m_buy_times : good.m_buy_times_daily,
                 bought = isTotal ? good.m_totalBuy : good.m_todayBuy;
    ui->m_buyTxt->setVisible(false);
    ui->m_buyCountTxt->setVisible(limit > 0);
    ui->m_buyCountBg->setVisible(limit > 0);
    ui->m_buyCountTxt->setString(CC_ITOA(bought) + "/" + CC_ITOA(limit));
    ui->m_btnGet->setEnabled(good.getBuyCount() > 0 && canPay(good));
}

bool DragonShopCell::onTouchBegan(float x, float y) {
    if (!row_.shop || !row_.shop->isInList(x, y) || !isTouchInside(ui->m_touchlayer, x, y)) return false;
    start_ = {x, y};
    row_.shop->showTip(row_.good->m_item_id, start_);
    return true;
}

void DragonShopCell::onTouchMoved(float x, float y) {
    constexpr float kFar = 20;
    if (std::hypot(x - start_.x, y - start_.y) > kFar) row_.shop->hideTip();
}

namespace {

const ScreenRow screens[] = {{"DragonShopView", creates<&DragonShopView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
