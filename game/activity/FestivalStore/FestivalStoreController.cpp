/*
 * Reads the extra items of gift packs from one configuration field and gives them out by product,
 * as long as both the store's switch and its event are on. The pack code gets getActExtraItemData
 * as a callback.
 */
#include "game/activity/FestivalStore/FestivalStoreController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/controller/ActivityController.h"
#include "game/utility/PackContents.h"
#include "host/CommonConfig.h"

namespace {

const LibaoCommonFunc::PackExtras extras(&FestivalStoreController::getActExtraItemData);

FestivalStoreController::ExtraItems readExtraItems() {
    FestivalStoreController::ExtraItems items;
    for (const std::string& entry : splitString(fieldOf("99039", "k1"), "|")) {
        std::vector<std::string> fields = splitString(entry, ";");
        // Pads a short entry, so that all three fields can be read. "a;5;2|a;6;1" gives product
        // "a" two items, 2 of 5 and 1 of 6.
        fields.resize(3);
        if (!entry.empty()) items[fields[0]].push_back({R_GOODS, fields[1], tonumber(fields[2])});
    }
    return items;
}

}  // namespace

std::vector<RewardEntry> FestivalStoreController::getActExtraItemData(const std::string& productId) {
    constexpr char kFestivalStore[] = "57189";
    if (!getFunctionOn() || !ActivityController::isActivityOpen(kFestivalStore)) return {};
    const auto list = getConfigData().find(productId);
    return list == getConfigData().end() ? std::vector<RewardEntry>() : list->second;
}

bool FestivalStoreController::getFunctionOn() { return firstFunOpenByKey("festival_mall"); }

const FestivalStoreController::ExtraItems& FestivalStoreController::getConfigData() {
    // Parsed at the first call and then kept, so later changes of the configuration have no
    // effect.
    static const ExtraItems items = readExtraItems();
    return items;
}
