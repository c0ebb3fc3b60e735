#include "game/WelfareIntegrate/dailyRecharge/DailyPacks.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Request.h"
#include "game/LiBao/PackNotifications.h"
#include "game/controller/LiBaoController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicResourceController2.h"
#include "host/Notifications.h"

namespace {

constexpr char kShowType[] = "30";

}  // namespace

DailyPacks::DailyPacks() : observer_(std::make_shared<Object>()) {
    // The store may hear of a purchase later than the player, and he may be on another page by then.
    CCSafeNotificationCenter::registerScriptObserver(
        observer_.get(),
        [](const Value& packId) {
            if (auto* entry = findIn(getInstance().allDataList, packId.text())) entry->m_canBuy = false;
        },
        PAYMENT_COMMAND_RETURN);
}

void DailyPacks::fetch() {
    request(&getInstance(), "exchange.info.showtype", {{"showType", kShowType}}, [](const Dictionary& reply) {
        getInstance().take(reply.array("exchange"));
        CCSafeNotificationCenter::postNotification(kGroupPacksArrived);
    });
}

void DailyPacks::take(const Array& exchange) {
    allDataList.clear();
    for (const Dictionary& record : exchange.records()) {
        const auto pack = std::make_shared<const GiftPack>(record);
        if (pack->id.empty()) continue;
        DynamicResourceController2::bringFront(pack->popup_image);
        allDataList[pack->id] = {pack, !pack->bought};
    }
}

std::vector<DailyPack> DailyPacks::list() const {
    std::vector<DailyPack> sellable;
    for (const auto& [id, entry] : allDataList) {
        // The store hears first of another price.
        const GiftPackPtr sold = packs().getGoldExchangeItemById(id);
        sellable.push_back({sold ? sold : entry.pack, entry.m_canBuy});
    }
    std::stable_sort(sellable.begin(), sellable.end(), [](const DailyPack& a, const DailyPack& b) {
        return tonumber(a.pack->dollar) < tonumber(b.pack->dollar);
    });
    return sellable;
}

bool DailyPacks::hasSold() const {
    return std::any_of(allDataList.begin(), allDataList.end(),
                       [](const auto& entry) { return !entry.second.m_canBuy; });
}

bool DailyPacks::isBought(const DailyPack& entry) const {
    const GiftPackPtr sold = packs().getGoldExchangeItemById(entry.pack->id);
    return sold ? sold->bought : entry.pack->bought;
}

bool DailyPacks::processData() {
    const bool hasPlace = packs().checkHasGoldItemByShowType(kShowType);
    const GiftPacks onSale = hasPlace ? packs().getCurLiBaoMapInLua(kShowType) : GiftPacks();
    const bool isSoldOut =
        !allDataList.empty() && std::all_of(allDataList.begin(), allDataList.end(),
                                            [this](const auto& entry) { return isBought(entry.second); });
    if (hasPlace && onSale.empty() && !isSoldOut) return false;
    for (auto& [id, entry] : allDataList) {
        entry.m_canBuy =
            !isBought(entry) &&
            std::any_of(onSale.begin(), onSale.end(), [&id = id](const GiftPackPtr& pack) { return pack->id == id; });
    }
    return true;
}
