/*
 * Gathers the skins for the store and the wardrobe into lists by type, and answers whether the
 * player has a skin. The lists draw on the worn skins, the bag, the wardrobe records and the
 * offers of the store. Gathering the store also notes the types on sale in the host's object, and
 * the wardrobe reads that note, so a type without entries appears there only once the store was
 * gathered.
 */
#include "game/avatar/AvatarController.h"

#include <algorithm>
#include <set>

#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

/// Kept with the host's object, as long as that lives.
constexpr auto kInSellType = "m_inSellType";

AvatarSellItem sellItem(int itemId) {
    return ToolController::getSellItemInfoBySellId(ToolController::getAvatarSellMapIdByItemId(itemId));
}

// An end equal to now is over: at 1000, a record that ends at 1000 no longer runs.
bool runs(const WardrobeRecord& record, double now) { return record.endTime() > now || record.endTime() == -1; }

/// The classic look, then what is worn, then what is owned, then what lies in the bag; the newest of each first.
bool comesBefore(const AvatarViewWardrobeShowInfo& a, const AvatarViewWardrobeShowInfo& b, const std::set<int>& worn) {
    if (a.isClassic() != b.isClassic()) return a.isClassic();
    // An item can be worn and lie in the bag too; both entries move ahead, and the next test puts
    // the worn one first.
    if (worn.contains(a.itemId) != worn.contains(b.itemId)) return worn.contains(a.itemId);
    if (a.isInBag != b.isInBag) return b.isInBag;
    // By now both entries are in the bag or both are outside it, so testing a is enough.
    if (!a.isInBag && a.isYongjiuStatus() != b.isYongjiuStatus()) return a.isYongjiuStatus();
    return a.itemId > b.itemId;
}

}  // namespace

AvatarController::StoreLists AvatarController::getAllATypeAndSellItemsInStore() {
    StoreLists lists;
    Dictionary sold = object().get<Dictionary>(kInSellType);
    dumpAvatarListForLua([&](const AvatarInfo& skin) {
        if (skin.isResOk() && sellItem(skin.getItemId()).isValidToSell()) {
            lists[skin.getAvatarType()].push_back(skin.getItemId());
            // Types noted by earlier calls stay in the note, even when their last offer has ended.
            sold.set(std::to_string(skin.getAvatarType()), true);
        }
        return true;
    });
    object().set(kInSellType, sold);
    for (int type = AvatarType_Castle; type < AvatarType_MAX; ++type) {
        const AvatarInfo worn = getActiveAvatarInfoByType(type);
        if (!worn || !worn.isResOk()) continue;
        std::vector<int>& items = lists[type];
        // The worn skin may be on sale and thus listed already.
        if (std::find(items.begin(), items.end(), worn.getItemId()) == items.end()) items.push_back(worn.getItemId());
    }
    for (auto& [type, items] : lists) std::sort(items.begin(), items.end());
    return lists;
}

AvatarController::WardrobeLists AvatarController::getAllATypeAndItemsInWardrobe() {
    WardrobeLists lists;
    std::set<int> worn;
    for (int type = AvatarType_Castle; type < AvatarType_MAX; ++type) {
        const AvatarInfo skin = getActiveAvatarInfoByType(type);
        if (!skin || !skin.isResOk() || skin.isHiddenInWardrobe()) continue;
        lists[type].push_back({false, skin.getItemId(), GlobalData::getEndTimeByStatus(skin.getStatusId())});
        worn.insert(skin.getItemId());
    }
    dumpAvatarListForLua([&](const AvatarInfo& skin) {
        const bool shown = skin.isResOk() && !skin.isHiddenInWardrobe();
        if (shown && ToolController::getToolInfoForLua(skin.getItemId()).getCNT() > 0) {
            lists[skin.getAvatarType()].push_back({true, skin.getItemId(), 0});
        }
        return true;
    });
    const double now = getWorldTime();
    dumpWardrobeForLua([&](const WardrobeRecord& record) {
        const AvatarInfo skin = runs(record, now) ? getAvatarInfoByStatusId(record.status()) : AvatarInfo();
        if (skin) lists[skin.getAvatarType()].push_back({false, skin.getItemId(), record.endTime()});
        return true;
    });
    for (auto& [type, entries] : lists) {
        // The type stands in as the id of the classic look. Types that get their list below stay
        // without one.
        entries.push_back({false, type, -1});
        std::stable_sort(entries.begin(), entries.end(),
                         [&](const auto& a, const auto& b) { return comesBefore(a, b, worn); });
    }
    // The index alone creates an empty list for a noted type that has none.
    for (const auto& [type, sold] : object().get<Dictionary>(kInSellType)) lists[Value(type).integer()];
    return lists;
}

int AvatarController::getSellPrice(int itemId) {
    constexpr int kNotSold = 999999;
    const AvatarSellItem offer = sellItem(itemId);
    return offer ? offer.price() : kNotSold;
}

bool AvatarController::isAlreadyHave(int itemId) {
    // Lower numbers are types, not items.
    if (itemId < AVATAR_ITEM_IDS) return false;
    const AvatarInfo skin = getAvatarInfoByGoodsId(itemId);
    if (!skin) return false;
    return getActiveItemByType(skin.getAvatarType()) == itemId || isAlreadyHaveInWardrobeData(itemId) ||
           ToolController::getToolInfoForLua(itemId).getCNT() > 0;
}

bool AvatarController::isAlreadyHaveInWardrobeData(int itemId) {
    const AvatarInfo skin = getAvatarInfoByGoodsId(itemId);
    if (!skin) return false;
    const double now = getWorldTime();
    bool found = false;
    dumpWardrobeForLua([&](const WardrobeRecord& record) {
        // Each record overwrites the result, so the walk stops at the first match to keep it.
        found = record.status() == skin.getStatusId() && runs(record, now);
        return !found;
    });
    return found;
}
