// The festival store: an event's shop, with festive goods and luxuries that are paid with the event's own items.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "FestivalStoreCell_ui.h"
#include "FestivalStoreView_ui.h"
#include "engine/Sprite.h"
#include "game/activity/FestivalStore/FestivalStoreController.h"
#include "game/controller/ActivityController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ShopItemPurchase.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr char kEvent[] = "57189";
constexpr char kSaleType[] = "21";
constexpr Notification kChosen{"FestivalStore_BuyConfirm"};
constexpr float kMoney = 36;

/// The limit that a row shows: that of the day, or else that of all time; 0 for none.
double limitOf(const ShopItemInfo& good) {
    return good.m_buy_times_daily > 0 ? good.m_buy_times_daily : good.m_buy_times;
}
// Makes the same choice as limitOf, so that both numbers of a row belong together. With 5 a day,
// 20 in all, 2 bought today and 12 in total, the row reads 2/5.
double boughtOf(const ShopItemInfo& good) { return good.m_buy_times_daily > 0 ? good.m_todayBuy : good.m_totalBuy; }

int heldOf(const ItemId& item) { return ToolController::getToolInfoForLua(item).getCNT(); }

void showMoney(Node& place, const ItemId& item) {
    // This runs again at each refresh, and the pictures would pile up otherwise.
    place.removeAllChildren();
    addPicture(place, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(item.text()), CCLoadSpriteType_RESOURCE),
               kMoney);
}

/// A player who has too little may ask for one all the same, and sees what it costs.
ShopItemPurchase::Terms termsOf(const ShopItemInfo& good) {
    // Stands in where no limit or no price bounds the amount.
    constexpr double kMost = 20000;
    const ItemId money = Value(good.m_value_item).integer();
    const double held = heldOf(money), price = good.m_value_item_num;
    // Holding 250 at a price of 100 affords 2. Holding 50 gives 0, which is raised to 1. A price
    // of 0 is kept out of the division.
    const double affordable = price > 0 ? std::max(1.0, std::floor(held / price)) : kMost;
    const double left = limitOf(good) > 0 ? limitOf(good) - boughtOf(good) : kMost;
    // The smaller bound wins: if 2 can be paid for but just 1 is left of the limit, the most is 1.
    return {price, CCCommonUtilsForLua::getIcon(money.text()), held, static_cast<int>(std::min(left, affordable))};
}

class FestivalStoreView;

// What the table hands to a cell. The pointer doesn't own the store: the store's tables hold these
// rows, and an owning pointer would keep the store alive through itself.
struct Row {
    ShopItemInfo data;
    FestivalStoreView* store;
};

class FestivalStoreCell : public Layer {
public:
    void refreshCell(const Row& row);
    void onBuyButtonClick();

    std::shared_ptr<FestivalStoreCell_ui> ui;

private:
    // Just the id is kept; the store looks the good up again when it is bought.
    std::string shopId_;
    FestivalStoreView* store_ = nullptr;
};

// Entering asks the shop for its goods, and getDataBack sorts the answer into two tables. A cell's
// button comes back through buy, which leaves the question of how many to purchase_. A finished
// purchase raises getDataBack again, so limits and money follow.
class FestivalStoreView : public PopupBaseView {
public:
    static std::shared_ptr<FestivalStoreView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onDefaultButtonClick() { showDetail(false); }
    void onLuxuryButtonClick() { showDetail(true); }
    void onClickRecord() { YesNoDialog::show(getLang("700000")); }
    void buy(const std::string& shopId);

    std::shared_ptr<FestivalStoreView_ui> ui;

private:
    void showBanner() const;
    void leaveOutLuxuries();
    void update() const;
    void getDataBack();
    void showDetail(bool isLuxury);
    void UpdateConsumeItemIconAndCount() const;

    std::shared_ptr<ShopItemController> shop_ = std::make_shared<ShopItemController>();
    // Built from shop_, which must therefore stay declared above it.
    std::shared_ptr<ShopItemPurchase> purchase_ = std::make_shared<ShopItemPurchase>(shop_, kChosen, termsOf);
    bool isLuxury_ = false;
    /// What each of the lists is paid with; 0 until it is known.
    int defaultItemID_ = 0, luxuryItemID_ = 0;
};

const ScreenRows screens{{"FestivalStoreView", creates<&FestivalStoreView::create>, {}, Shown::Full}};

void FestivalStoreCell::refreshCell(const Row& row) {
    constexpr float kIcon = 70;
    constexpr char kHot[] = "99";
    const ShopItemInfo& good = row.data;
    shopId_ = good.m_id;
    store_ = row.store;
    LibaoCommonFunc::createItemInfoShow({R_GOODS, good.m_item_id},
                                        {.iconNode = ui->m_iconNode, .iconSize = kIcon, .beTouch = true});
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(good.m_item_id));
    const double limit = limitOf(good);
    ui->m_numNode->setVisible(limit > 0);
    ui->m_lLabel->setString(CC_ITOA(boughtOf(good)));
    ui->m_rLabel->setString("/" + CC_ITOA(limit));
    // No limit leaves the button on; otherwise it goes off once the limit is reached.
    ui->m_buyButton->setEnabled(limit <= 0 || boughtOf(good) < limit);
    ui->m_hotSprite->setVisible(good.m_sale == kHot);
    const bool hasPrice = good.m_value_item > 0;
    ui->m_itemNode1->setVisible(hasPrice);
    ui->m_itemNumLabel->setVisible(hasPrice);
    // The nodes were hidden above, so a price left over from the cell's former good doesn't show.
    if (!hasPrice) return;
    showMoney(*ui->m_itemNode1, Value(good.m_value_item).integer());
    ui->m_itemNumLabel->setString("X" + CC_ITOA(good.m_value_item_num));
}

void FestivalStoreCell::onBuyButtonClick() { store_->buy(shopId_); }

std::shared_ptr<FestivalStoreView> FestivalStoreView::create() {
    auto view = std::make_shared<FestivalStoreView>();
    if (!FestivalStoreView_ui::create(*view, ViewType::Shop)) return nullptr;
    view->addChild(view->purchase_);
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_defaultButton, getLang("9440072"));
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_luxuryButton, getLang("9440073"));
    view->showBanner();
    if (!FestivalStoreController::getFunctionOn()) view->leaveOutLuxuries();
    return view;
}

void FestivalStoreView::showBanner() const {
    // Only the banner depends on the event here; the rest of the window is built either way.
    if (!ActivityController::isActivityOpen(kEvent)) return;
    const auto banner = CCLoadSprite::createSprite("tmp_christmas_banner.png");
    if (!banner) return;
    // Mirrored with the layout, so that the banner leaves room for the clock.
    banner->setFlippedX(CCCommonUtilsForLua::isFlip());
    const Size area = ui->m_picNode->getContentSize();
    banner->setPosition(area.width / 2, area.height / 2);
    ui->m_picNode->addChild(banner);
}

/// The room of the tabs goes to the only list.
void FestivalStoreView::leaveOutLuxuries() {
    const float room = ui->m_buttonNode->getContentSize().height;
    ui->m_buttonNode->setVisible(false);
    // The banner and the money move up by the height of the tabs, and the list grows by as much:
    // with tabs of 80, a list of 500 becomes 580.
    for (Node* part : {ui->m_bannerNode, ui->m_itemNode}) part->setPositionY(part->getPositionY() + room);
    const Size list = ui->m_listNode->getContentSize();
    ui->m_listNode->setContentSize(list.width, list.height + room);
    // The table keeps a view size of its own and takes the enlarged one here. The table of
    // luxuries needs none, since without the tabs nothing leads to it.
    ui->m_listTableView_Default->setViewSize(ui->m_listNode->getContentSize());
}

void FestivalStoreView::onEnter() {
    setTitleName(getLang("9440071"));
    UIComponent::showPopupView(HudMode::Shop);
    // Observed before the goods are asked for, so that no answer is missed.
    CCSafeNotificationCenter::observe(
        this, {ShopItemController::m_getShopItemnotifyKey, ShopItemController::m_buyShopItemNotifyKey},
        [this] { getDataBack(); });
    shop_->getSellItem(kSaleType);
    scheduleInScene([this](float) { update(); }, 1);
    // The timer first fires after a second; until then the label would show the layout's text.
    update();
    // The money stays blank for now, as both item ids are 0 until getDataBack has run.
    showDetail(false);
}

/// Shows the time left until the day's limits begin anew.
void FestivalStoreView::update() const {
    // At world time 90000 the day is 3600 seconds old, so 82800 are left. Right at the turn of the
    // day a full day shows, not 0.
    ui->m_timeLabel->setString(format_time(SEC_OF_DAY - std::fmod(getWorldTime(), SEC_OF_DAY)));
}

void FestivalStoreView::getDataBack() {
    constexpr char kDefaultPage[] = "1";
    std::vector<ShopItemInfo> goods = shop_->getShopItemInfo();
    // Goods with the same m_display keep the shop's order.
    std::ranges::stable_sort(goods, {}, &ShopItemInfo::m_display);
    // The first good after sorting decides for the whole window whether the clock shows.
    ui->m_timeNode->setVisible(!goods.empty() && goods.front().m_buy_times_daily > 0);
    std::vector<Row> defaults, luxuries;
    // Any page but "1" counts as luxury. Each good overwrites the paying item of its list, so the
    // last one in order sets what the window shows as money.
    for (const ShopItemInfo& good : goods) {
        const bool isDefault = good.m_page == kDefaultPage;
        (isDefault ? defaults : luxuries).push_back({good, this});
        (isDefault ? defaultItemID_ : luxuryItemID_) = Value(good.m_value_item).integer();
    }
    ui->updateTableViewDataSource<FestivalStoreCell>(ui->m_listTableView_Default, std::move(defaults));
    ui->updateTableViewDataSource<FestivalStoreCell>(ui->m_listTableView_Luxury, std::move(luxuries));
    // Needed after a purchase too, when the goods may be the same but the player holds less.
    UpdateConsumeItemIconAndCount();
}

void FestivalStoreView::showDetail(bool isLuxury) {
    isLuxury_ = isLuxury;
    // The button of the open list is disabled, which marks the tab and keeps it from being chosen
    // twice.
    ui->m_defaultButton->setEnabled(isLuxury);
    ui->m_luxuryButton->setEnabled(!isLuxury);
    ui->m_listTableView_Default->setVisible(!isLuxury);
    ui->m_listTableView_Luxury->setVisible(isLuxury);
    UpdateConsumeItemIconAndCount();
}

void FestivalStoreView::UpdateConsumeItemIconAndCount() const {
    const int item = isLuxury_ ? luxuryItemID_ : defaultItemID_;
    // Until the list's paying item is known, the display stays as it is.
    if (item <= 0) return;
    showMoney(*ui->m_itemPicNode, item);
    ui->m_itemNumLabel->setString("X" + CC_ITOA(heldOf(item)));
}

void FestivalStoreView::buy(const std::string& shopId) {
    const ShopItemInfo* good = shop_->find(shopId);
    // Drops an id that the shop doesn't have, and a good whose paying item has no tool info, which
    // termsOf reads to count what the player holds.
    if (good && ToolController::getToolInfoForLua(Value(good->m_value_item).integer())) purchase_->ask(shopId);
}

}  // namespace
