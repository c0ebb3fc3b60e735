/*
 * Sells the goods of one sale type for the neutral land's score, inside whichever screen gives it
 * the places to draw in. On entering it fills the list from ToolController and starts the
 * countdown; a tapped cell calls back into buy, which hands over to ShopPurchase. A purchase
 * announces itself by a notification, upon which the list is rebuilt and the score asked for
 * again. The score label is written only from the server's answer.
 */
#include "game/NeutralLand/NeutralShop/NeutralShopSales.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/LuaCommandBase.h"
#include "Editor/TableViewSmoker.h"
#include "NeutralShopCell_ui.h"
#include "engine/Label.h"
#include "game/utility/CountDown.h"
#include "game/utility/ShopGoodRow.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"

namespace {

constexpr Notification MSG_NEUTRAL_STORE_CHANGE{"msg_neutral_store_change"};
constexpr Notification NEUTRAL_SHOP_INFO_REFRESH{"NEUTRAL_SHOP_INFO_REFRESH"};
constexpr char kSaleType[] = "17";

class NeutralShopInfoCmd : public LuaCommandBase {
public:
    NeutralShopInfoCmd() : LuaCommandBase("neutral.show.shop") {}

private:
    void onReply(const Dictionary& reply) override {
        CCSafeNotificationCenter::postNotification(NEUTRAL_SHOP_INFO_REFRESH, reply);
    }
};

void askForScore() { std::make_shared<NeutralShopInfoCmd>()->send(); }

// The price and the player's score are read at the time of the call, so the terms have to be made
// anew after each change.
ShopPurchase::Terms termsOf(const SellItemInfo& good) {
    return {good.m_value1, int{WorldResourceType::newNeutralScore}, good.getBuyCount(),
            GlobalData::playerInfo().newNeutralScore()};
}

Value takeScore(const SellItemInfo& good, double count) {
    const PlayerInfo player = GlobalData::playerInfo();
    // Takes the price for the whole count from the local score: 3 pieces at 50 lower it by 150.
    player.setNewNeutralScore(player.newNeutralScore() - good.m_value1 * count);
    return {};
}

/// When they start anew; 0 for goods that never do.
double endOfPeriod(const SellItemInfo& good) {
    const double now = getTimeStamp(), begin = good.m_beginTime / 1000, period = good.m_times_refresh * SEC_OF_DAY;
    // Rounds the periods that have passed up to whole ones. With a begin of 1000000, a period of
    // 172800 and a clock at 1500000, 2.89 periods become 3 and the end is 1518400. The lower bound
    // of 1 gives the end of the first period while the begin still lies ahead.
    return begin > 0 && period > 0 ? begin + std::max(1.0, std::ceil((now - begin) / period)) * period : 0;
}

class NeutralShopCell : public Layer {
public:
    struct Row {
        std::shared_ptr<SellItemInfo> good;
        NeutralShopSales* sales = nullptr;
    };

    void refreshCell(const Row& row);
    void onGetClick() { row_.sales->buy(row_.good->m_id, ui->m_iconNode->convertToWorldSpace({})); }

    std::shared_ptr<NeutralShopCell_ui> ui;

private:
    Row row_;
};

void NeutralShopCell::refreshCell(const Row& row) {
    row_ = row;
    const SellItemInfo& good = *row.good;
    showShopGood(*ui, good, termsOf(good), good.m_totalBuy, good.m_buy_times_refresh_count);
}

}  // namespace

std::shared_ptr<NeutralShopSales> NeutralShopSales::create(const Places& places) {
    auto sales = std::make_shared<NeutralShopSales>(places);
    // ShopPurchase is kept as a child for its place in the scene and in purchase_ for buy.
    sales->addChild(sales->purchase_ = std::make_shared<ShopPurchase>(termsOf, MSG_NEUTRAL_STORE_CHANGE, &takeScore));
    askForScore();
    return sales;
}

void NeutralShopSales::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_NEUTRAL_STORE_CHANGE, [this] {
        refresh();
        askForScore();
    });
    // The host brings a new period's counts with all that it sells.
    CCSafeNotificationCenter::observe(this, ToolController::RetGetSellItemMsg, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, NEUTRAL_SHOP_INFO_REFRESH, [this](const Value& reply) {
        if (reply.dictionary().has("neutralShopScore"))
            places_.score->setString(CC_ITOA(reply.dictionary()["neutralShopScore"]));
    });
    refresh();
}

/// The host tells when the counts start anew.
void NeutralShopSales::showTime(const std::shared_ptr<SellItemInfo>& good) {
    // When the countdown runs out it calls showTime again, which works out the end of the next
    // period.
    countDown(places_.time, serverTime(endOfPeriod(*good)), {}, [this, good] { showTime(good); });
}

void NeutralShopSales::refresh() {
    std::vector<NeutralShopCell::Row> rows;
    for (const auto& good : ToolController::getSellItemsByScaleType(kSaleType)) rows.push_back({good, this});
    // An empty shop has no first good, so the countdown is left alone.
    if (!rows.empty()) showTime(rows.front().good);
    TableViewSmoker::refreshTableView<NeutralShopCell>(places_.ui, places_.goods, std::move(rows), true);
}
