/*
 * Fills a shop screen with the goods of shop "18", keeps the two piece counts and the countdown
 * current, and passes purchases on. refresh() does the filling: on entry if the day has changed,
 * whenever MSG_DRAGON_STORE_CHANGE is posted, and when the countdown runs out. Each row carries a
 * plain pointer back to the DragonShopSales node, and the cells answer through it: a press on the
 * button reaches the ShopPurchase child by way of buy(), while a held finger shows and hides the
 * single tip that all cells share.
 */
#include "game/NewDragon/DragonShopSales.h"

#include <cmath>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "DragonShopCell_ui.h"
#include "Editor/TableViewSmoker.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/CountDown.h"
#include "game/utility/ShopGoodRow.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/ToolController.h"

namespace {

constexpr char kShop[] = "18";
constexpr int kBluePieces = 211095, kRedPieces = 211320;

int currencyOf(const SellItemInfo& good) { return static_cast<int>(good.m_value_item); }
int purse(int currency) { return ToolController::getToolInfoByIdForLua(currency).getCNT(); }

// Price, currency item, buy count and what the player holds now, in the order that
// ShopPurchase::Terms expects. The cells and ShopPurchase both use this function, so the price
// shown and the price asked come from the same place.
ShopPurchase::Terms termsOf(const SellItemInfo& good) {
    const int currency = currencyOf(good);
    return {good.m_value_item_num, currency, good.getBuyCount(), static_cast<double>(purse(currency))};
}

class DragonShopCell : public TableViewCell, public FollowsDrags {
public:
    struct Row {
        std::shared_ptr<SellItemInfo> good;
        DragonShopSales* sales = nullptr;
    };

    static std::shared_ptr<DragonShopCell> create() {
        auto cell = std::make_shared<DragonShopCell>();
        if (!DragonShopCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        cell->setSwallowsTouches(false);
        return cell;
    }
    void refreshCell(const Row& row);
    // The origin of the icon, in world coordinates, goes along as the place that the purchase
    // starts from.
    void onGetClick() { row_.sales->buy(row_.good->m_id, ui->m_iconNode->convertToWorldSpace({})); }

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { row_.sales->hideTip(); }
    void onTouchCancelled(float, float) override { row_.sales->hideTip(); }
    // A cell can leave the screen while a finger still rests on it, and the shared tip would then
    // stay open. The pointer is null in a cell that was never filled.
    void onExit() override {
        if (row_.sales) row_.sales->hideTip();
    }

    std::shared_ptr<DragonShopCell_ui> ui;

private:
    Row row_;
    Vec2 start_;
};

void DragonShopCell::refreshCell(const Row& row) {
    row_ = row;
    const SellItemInfo& good = *row.good;
    // A limit on the total comes before the daily one. With m_buy_times 5 and m_totalBuy 2 the
    // cell is given 2 and 5; with m_buy_times 0 and m_buy_times_daily 3 it is given today's count
    // and 3.
    const bool isTotal = good.m_buy_times > 0;
    showShopGood(*ui, good, termsOf(good), isTotal ? good.m_totalBuy : good.m_todayBuy,
                 isTotal ? good.m_buy_times : good.m_buy_times_daily);
    // Both logos are set on every refresh, because a reused cell may have shown the other currency
    // before. A price in some third item hides both.
    ui->m_priceLogBlue->setVisible(currencyOf(good) == kBluePieces);
    ui->m_priceLogRed->setVisible(currencyOf(good) == kRedPieces);
}

bool DragonShopCell::onTouchBegan(float x, float y) {
    if (!row_.sales || !isTouchInside(ui->m_touchlayer, x, y)) return false;
    start_ = {x, y};
    row_.sales->showTip(row_.good->m_item_id);
    return true;
}

void DragonShopCell::onTouchMoved(float x, float y) {
    constexpr float kFar = 20;
    // Measured from where the finger came down, not from its last position, so slow drags add up.
    // A move of 12 across and 16 down is exactly 20 and keeps the tip; anything farther hides it
    // until the next touch.
    if (std::hypot(x - start_.x, y - start_.y) > kFar) row_.sales->hideTip();
}

void addCurrency(Node& area, const char* picture) {
    constexpr float kCurrency = 0.5F;
    const auto sprite = CCLoadSprite::createSprite(picture);
    if (!sprite) return;
    sprite->setScale(kCurrency);
    area.addChild(sprite);
}

}  // namespace

std::shared_ptr<DragonShopSales> DragonShopSales::create(const Places& places) {
    auto sales = std::make_shared<DragonShopSales>(places);
    sales->addChild(sales->purchase_ = std::make_shared<ShopPurchase>(termsOf, MSG_DRAGON_STORE_CHANGE));
    CCLoadSprite::loadDynamicResourceByName("dragonNpc");
    addCurrency(*places.bluePicture, "item1091.png");
    addCurrency(*places.redPicture, "item1125.png");
    sales->tip_ = CommonItemDescNode::create();
    // The tip hangs on the screen's own node, not on this one, and stays hidden until a cell is
    // touched.
    if (sales->tip_) {
        sales->tip_->setVisible(false);
        places.tip->addChild(sales->tip_);
    }
    return sales;
}

// tomorrow_ starts at 0, so the first entry finds a different day and fills the shop.
void DragonShopSales::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_STORE_CHANGE, [this] { refresh(); });
    // A shop that the player comes back to is as he left it, unless the day has changed.
    if (tomorrow_ != GlobalDataCtr::getTomorrowTime()) refresh();
}

void DragonShopSales::refresh() {
    // The catalogue begins the day's counts anew by itself.
    tomorrow_ = GlobalDataCtr::getTomorrowTime();
    // When the time runs out, refresh() runs again, reads the new end of day and starts the next
    // countdown.
    countDown(places_.time, serverTime(tomorrow_), {}, [this] { refresh(); });
    for (const auto& [label, item] : {std::pair{places_.blue, kBluePieces}, {places_.red, kRedPieces}}) {
        if (ToolController::getToolInfoByIdForLua(item)) label->setString(CC_ITOA(purse(item)));
    }
    std::vector<DragonShopCell::Row> rows;
    for (const auto& good : ToolController::getSellItemsByScaleType(kShop)) rows.push_back({good, this});
    // With no goods the table keeps what it had and only a hint appears; the counts and the
    // countdown are already up to date by then.
    if (rows.empty()) return CCCommonUtilsForLua::flyHint(getLang("140218"));
    TableViewSmoker::refreshTableView<DragonShopCell>(places_.ui, places_.goods, std::move(rows), true);
}

void DragonShopSales::showTip(const std::string& itemId) {
    if (!tip_) return;
    CommonItemDescNode::setItemNameAndContent(tip_.get(), CCCommonUtilsForLua::getNameById(itemId),
                                              getLang(fieldOf(itemId, "description")));
    tip_->setVisible(true);
}

void DragonShopSales::hideTip() {
    if (tip_) tip_->setVisible(false);
}
