/*
 * Fills a screen's table with the goods that are sold for the civilization score, and passes the
 * player's wish to buy on to the purchase. Entering the screen asks the shop for its goods, and
 * the shop's notifications then run refresh(), which renews the score, sorts the goods and hands
 * them to the table. Each row carries a pointer back to the node that made it, so that a tap in a
 * cell can reach ask(). Locks, prices and limits are worked out from the controller's score and
 * prestige at the moment a cell is filled.
 */
#include "game/civilization/prestige/CivilizationShopSales.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "CivilizationShopCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "Editor/TableViewSmoker.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

constexpr char kShop[] = "20";
constexpr char kScoreIcon[] = "civilizationScoreIcon.png";

// An item that names no prestige level counts as needing level 0.
bool isLocked(const ShopItemInfo& item) {
    return civilizations().getReputaTionLevelByPoint(civilizations().getCivilizationPrestige()) <
           item.m_prestige_level.value_or(0);
}

/// How many are left today that the player can pay for.
int mostOf(const ShopItemInfo& item) {
    // This also keeps the division below from a price of zero. An item without a positive price
    // can't be bought at all.
    if (item.m_value1 <= 0) return 0;
    // With a score of 1050 and a price of 200 the player can pay for 5. If 3 are allowed daily and
    // 1 was bought today, 2 remain. A daily limit of 0 means that only the score counts.
    double most = std::floor(CivilizationController::getCivilizationScore() / item.m_value1);
    if (item.m_buy_times_daily > 0) most = std::min(most, item.m_buy_times_daily - item.m_todayBuy);
    // The lower bound turns a negative remainder into 0, and the upper one keeps the number within
    // the range of an int.
    return static_cast<int>(std::clamp(most, 0.0, 9999999.0));
}

class CivilizationShopCell : public Layer {
public:
    // The item is a copy, but sales is a plain pointer that owns nothing, so the rows must not be
    // used after that node is gone.
    struct Row {
        ShopItemInfo item;
        CivilizationShopSales* sales = nullptr;
    };

    void refreshCell(const Row& row);
    void onBuyButtonClick() {
        // The amount is worked out again at the tap, because the score may have changed since the
        // cell was filled. The check for an id comes first: a cell without a row has no sales to
        // call.
        if (!row_.item.m_item_id.empty() && mostOf(row_.item) > 0) row_.sales->ask(row_.item.m_id);
    }

    std::shared_ptr<CivilizationShopCell_ui> ui;

private:
    void showGoods();
    void showLock();
    void showPrice();
    void showSale();

    Row row_;
};

void CivilizationShopCell::refreshCell(const Row& row) {
    // The row is stored first, since the show methods below read row_ and take no arguments.
    row_ = row;
    showGoods();
    showLock();
    showPrice();
    showSale();
    const bool isSoldOut = row.item.m_buy_times_daily > 0 && row.item.m_todayBuy == row.item.m_buy_times_daily;
    ui->m_buyButton->setEnabled(!isLocked(row.item) && !isSoldOut &&
                                row.item.m_value1 <= CivilizationController::getCivilizationScore());
}

void CivilizationShopCell::showGoods() {
    constexpr Size kGoods{80, 80};
    const ShopItemInfo& item = row_.item;
    ui->m_iconNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(item.m_item_id, ui->m_iconNode, kGoods);
    ui->m_nameLabel->setString(LibaoCommonFunc::itemName(item.m_item_id));
    ui->m_desLabel->setString(getLang(fieldOf(item.m_item_id, "description")));
    ui->m_confineLabel->setVisible(item.m_buy_times_daily > 0);
    // The text is set even while the label is hidden, which is the case for goods without a daily
    // limit.
    ui->m_confineLabel->setString(row_.sales->countOf(item));
}

/// Some goods need more prestige than the player has.
void CivilizationShopCell::showLock() {
    const bool locked = isLocked(row_.item);
    ui->node_unLockNode->setVisible(locked);
    if (!locked) return;
    const int needed = row_.item.m_prestige_level.value_or(0);
    ui->m_unlockLabel->setString(getLang("5530252", civilizations().getCivPrestigeNameByLevel(needed)));
}

void CivilizationShopCell::showPrice() {
    constexpr Color3 kPayable = colors::kWhite, kTooDear = colors::kRed;
    constexpr float kIcon = 40;
    const double price = row_.item.m_value1;
    // Without a positive price the label is empty, though the score icon is still shown.
    ui->m_moneyLabel->setString(price > 0 ? CC_CMDITOA(price) : std::string());
    ui->m_moneyLabel->setColor(price <= CivilizationController::getCivilizationScore() ? kPayable : kTooDear);
    ui->m_moneyNode->removeAllChildren();
    addPicture(*ui->m_moneyNode, CCLoadSprite::createSprite(kScoreIcon), kIcon);
}

void CivilizationShopCell::showSale() {
    constexpr double kHot = 99;
    const double sale = tonumber(row_.item.m_sale);
    // A sale between 0 and 10 is a price in tenths: 8 shows as (10 - 8) * 10 = 20%. The value 99
    // shows the other badge without a percentage, and any other value shows no badge. The
    // percentage is written in every case but visible only for a reduced price.
    const bool isReduced = sale > 0 && sale < 10;
    ui->m_newHotNodeL->setVisible(sale == kHot || isReduced);
    ui->m_newHotSprRL->setVisible(sale == kHot);
    ui->m_newHotTxtL->setVisible(isReduced);
    ui->m_newHotTxtL->setString(CC_ITOA((10 - sale) * 10) + "%");
}

}  // namespace

std::shared_ptr<CivilizationShopSales> CivilizationShopSales::create(const Places& places) {
    auto sales = std::make_shared<CivilizationShopSales>(places);
    // The terms are handed over as a function, so the score and the amount are read whenever it is
    // called and not once at creation.
    const auto termsOf = [](const ShopItemInfo& item) {
        return ShopItemPurchase::Terms{item.m_value1, kScoreIcon, CivilizationController::getCivilizationScore(),
                                       mostOf(item)};
    };
    sales->purchase_ = std::make_shared<ShopItemPurchase>(sales->shop_, kCivilizationShopBuy, termsOf);
    sales->addChild(sales->purchase_);
    return sales;
}

void CivilizationShopSales::onEnter() {
    // The observers are in place before the goods are requested, so that the answer finds them.
    // The score is already known and doesn't wait for it.
    CCSafeNotificationCenter::observe(
        this, {ShopItemController::m_getShopItemnotifyKey, ShopItemController::m_buyShopItemNotifyKey},
        [this] { refresh(); });
    shop_->getSellItem(kShop);
    showScore();
}

std::string CivilizationShopSales::countOf(const ShopItemInfo& good) const {
    // For 2 bought out of 5 this gives "2/5", which then fills the screen's text if it has one.
    const std::string count = CC_ITOA(good.m_todayBuy) + "/" + CC_ITOA(good.m_buy_times_daily);
    return places_.countText.empty() ? count : getLang(places_.countText, count);
}

void CivilizationShopSales::showScore() {
    places_.score->setString(getLang("5530250", CC_CMDITOA(CivilizationController::getCivilizationScore())));
}

void CivilizationShopSales::refresh() {
    showScore();
    std::vector<CivilizationShopCell::Row> rows;
    for (const ShopItemInfo& item : shop_->getShopItemInfo()) rows.push_back({item, this});
    // Higher m_display comes first, and goods with the same value keep the order in which the shop
    // lists them.
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a.item.m_display > b.item.m_display; });
    TableViewSmoker::refreshTableView<CivilizationShopCell>(places_.ui, places_.goods, std::move(rows), true);
}
