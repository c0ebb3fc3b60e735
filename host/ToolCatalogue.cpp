// What the feature layer adds to the host's items: stones for the forge, and the offers of its own shops.
#include <algorithm>
#include <array>
#include <map>

#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/DayEnd.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

// Ids only, empty until initInLua has run; the stones' other data is read from the host through
// fieldOf.
std::vector<int> stones;
// Both maps point to the same objects, so a count changed through offers also shows in the shop's
// list. Fill and clear them together.
std::map<std::string, std::vector<std::shared_ptr<SellItemInfo>>, std::less<>> offersByShop;
std::map<std::string, std::shared_ptr<SellItemInfo>, std::less<>> offers;
/// When the day's counts are over.
double nextDay = 0;

// No timer runs: the functions that read or update offers call this first, and the first call
// after the day's end sets the daily counts to 0.
void followTheDay() {
    if (getTimeStamp() < nextDay) return;
    nextDay = GlobalData::endOfDay();
    ToolController::resetSellTimesByDayChange();
}

}  // namespace

void ToolController::initInLua() {
    constexpr int kStone = 43;
    // Without this a second call would list each stone twice.
    stones.clear();
    for (const Value& id : host().call<Array>("getToolIdsByType", kStone)) stones.push_back(id.integer());
}

const std::vector<int>& ToolController::getStoneData() { return stones; }

int ToolController::getStoneNext(int stoneId) { return Value(fieldOf(stoneId, "para1")).integer(); }

// The field holds the lowest and highest level, both included: "10;20" fits 10 and 20 but not 21.
// A stone with fewer than two parts is left out.
std::vector<int> ToolController::getFitStoneDataByEquipLevel(int level) {
    std::vector<int> fitting;
    std::ranges::copy_if(getStoneData(), std::back_inserter(fitting), [&](int stone) {
        const auto range = CCCommonUtilsForLua::splitString(fieldOf(stone, "para5"), ";");
        return range.size() >= 2 && Value(range[0]).number() <= level && level <= Value(range[1]).number();
    });
    return fitting;
}

// Other keys are ignored.
void ToolController::fireToolEvent(std::string_view newKey, const Value& data) {
    if (newKey == "retGetSellItems") {
        retGetSellItems(data.array());
    } else if (newKey == "retShopBuyTool") {
        retShopBuyTool(data.dictionary());
    }
}

// Replaces the whole catalogue and drops offers of shops outside ownShops. The day's end is set
// anew, so that followTheDay doesn't wipe the counts that have just come in.
void ToolController::retGetSellItems(const Array& list) {
    constexpr std::array<std::string_view, 4> ownShops = {"10", "13", "17", "18"};
    purge();
    nextDay = GlobalData::endOfDay();
    for (const Dictionary& entry : list.records()) {
        const auto offer = std::make_shared<SellItemInfo>(entry);
        if (std::find(ownShops.begin(), ownShops.end(), offer->m_sale_type) == ownShops.end()) continue;
        offersByShop[offer->m_sale_type].push_back(offer);
        offers[offer->m_id] = offer;
    }
    // Posted last, so that whoever listens finds the complete new lists.
    CCSafeNotificationCenter::postNotification(RetGetSellItemMsg, true);
}

void ToolController::retShopBuyTool(const Dictionary& reply) {
    // The day must turn before the reply is taken in; otherwise the next reader would reset the
    // fresh todayBuy. A count that the reply lacks keeps its old value.
    followTheDay();
    const auto* offer = findIn(offers, reply.text("m_id"));
    if (!offer) return;
    SellItemInfo& bought = **offer;
    bought.m_todayBuy = reply.number("todayBuy", bought.m_todayBuy);
    bought.m_totalBuy = reply.number("totalBuy", bought.m_totalBuy);
    bought.m_serverTotalBuy = reply.number("serverTotalBuy", bought.m_serverTotalBuy);
}

// The list is a copy, but its offers are shared: later purchases show in them until the next
// purge.
std::vector<std::shared_ptr<SellItemInfo>> ToolController::getSellItemsByScaleType(const ItemId& saleType) {
    followTheDay();
    return valueIn(offersByShop, saleType.text());
}

std::shared_ptr<SellItemInfo> ToolController::getShopItemData(const ItemId& id) {
    followTheDay();
    return valueIn(offers, id.text());
}

void ToolController::resetSellTimesByDayChange() {
    for (const auto& [shop, list] : offersByShop) {
        for (const auto& offer : list) offer->resetDayChange();
    }
}

// An offer that a caller still holds stays alive, but gets no more counts or daily resets.
void ToolController::purge() {
    offersByShop.clear();
    offers.clear();
}
