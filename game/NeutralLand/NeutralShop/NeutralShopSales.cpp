#include "game/NeutralLand/NeutralShop/NeutralShopSales.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/LuaCommandBase.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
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
        if (reply.has("neutralShopScore"))
            GlobalData::playerInfo().setNewNeutralScore(reply.number("neutralShopScore"));
        CCSafeNotificationCenter::postNotification(NEUTRAL_SHOP_INFO_REFRESH, reply);
    }
};

/// How many the player may buy and can pay for.
int mostOf(const SellItemInfo& good) {
    double most = good.getBuyCount();
    if (good.m_buy_times_refresh_count > 0) most = std::min(most, good.m_buy_times_refresh_count - good.m_totalBuy);
    if (good.m_value1 > 0)
        most = std::min(most, std::floor(GlobalData::playerInfo().newNeutralScore() / good.m_value1));
    return static_cast<int>(std::max(0.0, most));
}

ShopPurchase::Terms termsOf(const SellItemInfo& good) {
    return {good.m_value1, int{WorldResourceType::newNeutralScore}, mostOf(good)};
}

/// The end of the period that `now` is in; 0 for goods that never start anew.
double endOfPeriod(const SellItemInfo& good, double now) {
    constexpr double kDay = 24 * 3600;
    const double begin = good.m_beginTime / 1000, period = good.m_times_refresh * kDay;
    return begin > 0 && period > 0 ? begin + std::max(1.0, std::ceil((now - begin) / period)) * period : 0;
}

}  // namespace

void NeutralShopRow::show(const SellItemInfo& good) const {
    constexpr float kGround = 80, kIcon = 76;
    constexpr int kColor = 5;
    iconNode->removeAllChildren();
    addPicture(*iconNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(kColor)), kGround);
    addPicture(*iconNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(good.m_item_id)), kIcon);
    itemName->setString(CCCommonUtilsForLua::getNameById(good.m_item_id));
    itemPrice->setString(CC_ITOA_K(good.m_value1));
    expTxt->setString("");
    buyTxt->setVisible(false);
    const double limit = good.m_buy_times_refresh_count;
    buyCountTxt->setVisible(limit > 0);
    buyCountBg->setVisible(limit > 0);
    buyCountTxt->setString(CC_ITOA(good.m_totalBuy) + "/" + CC_ITOA(limit));
    btnGet->setEnabled(mostOf(good) > 0);
}

std::shared_ptr<NeutralShopSales> NeutralShopSales::create(Label* score, Label* time,
                                                           std::function<void(const Goods&)> show) {
    auto sales = std::make_shared<NeutralShopSales>();
    sales->score_ = score;
    sales->time_ = time;
    sales->show_ = std::move(show);
    sales->purchase_ = std::make_shared<ShopPurchase>(termsOf, MSG_NEUTRAL_STORE_CHANGE);
    sales->addChild(sales->purchase_);
    return sales;
}

void NeutralShopSales::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_NEUTRAL_STORE_CHANGE, [this] { refreshAll(); });
    CCSafeNotificationCenter::observe(this, ToolController::RetGetSellItemMsg, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, NEUTRAL_SHOP_INFO_REFRESH, [this](const Value& reply) {
        if (reply.dictionary().has("neutralShopScore")) score_->setString(reply.dictionary().text("neutralShopScore"));
        refresh();
    });
    scheduleInScene([this](float) { update(); }, 1);
    if (ToolController::getSellItemsByScaleType(kSaleType).empty()) ToolController::startGetSellItems();
    refreshAll();
}

void NeutralShopSales::refreshAll() {
    refresh();
    std::make_shared<NeutralShopInfoCmd>()->send();
}

void NeutralShopSales::refresh() {
    show_(ToolController::getSellItemsByScaleType(kSaleType));
    nextReset_ = 0;
    update();
}

void NeutralShopSales::update() {
    const Goods goods = ToolController::getSellItemsByScaleType(kSaleType);
    if (goods.empty() || goods.front()->m_times_refresh <= 0) return;
    const double now = GlobalData::getTimeStamp(), reset = endOfPeriod(*goods.front(), now);
    time_->setString(reset > 0 ? format_time(reset - now) : std::string());
    // The counts start anew, and only the host has them.
    if (nextReset_ > 0 && reset > nextReset_) ToolController::startGetSellItems();
    nextReset_ = reset;
}
