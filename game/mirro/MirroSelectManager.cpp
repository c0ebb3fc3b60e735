/*
 * Keeps the magic mirror's limits from the login data and sends the search for a lord. Until
 * initMirroConfig has run, isUsedUp answers false and the unlock levels are 0. searchMirro returns
 * nothing to its caller: the reply comes later, lowers the local count of mirrors and is then
 * passed on by notification.
 */
#include "game/mirro/MirroSelectManager.h"

#include <algorithm>

#include "CommonLib/Request.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

void MirroSelectManager::initMirroConfig(const Dictionary& login) {
    const Dictionary mirror = login.dictionary("dataConfig").dictionary("magic_mirror");
    if (mirror.has("k1")) mirroMaxUseTime = mirror.integer("k1");
    for (std::size_t i = 0; i < unlockLevels.size(); ++i) {
        // Key "k2" belongs to place 0, wood, and "k5" to place 3, stone, in the order of kTypes; a
        // missing key keeps the level already there.
        unlockLevels[i] = mirror.integer("k" + std::to_string(i + 2), unlockLevels[i]);
    }
    mirroFindCount = login.dictionary("mixedInfo").integer("mirrorFindCount", mirroFindCount);
}

int MirroSelectManager::getMinUnlockLevel() const {
    return *std::min_element(unlockLevels.begin(), unlockLevels.end());
}

std::size_t MirroSelectManager::placeOf(int searchType) {
    const auto type = std::ranges::find(kTypes, searchType, [](const auto& each) { return int{each.resource}; });
    // An unknown type gives place 0, so the tables indexed with it stay in range.
    return type == kTypes.end() ? 0 : static_cast<std::size_t>(type - kTypes.begin());
}

void MirroSelectManager::searchMirro(int type, const std::string& itemUuid, const std::string& typeName) {
    constexpr char kCommand[] = "search.user.byresource";
    const Dictionary params{{"type", type}, {"itemUUid", itemUuid}, {"typeName", typeName}};
    request(&getInstance(), kCommand, params, [kCommand](const Dictionary& reply) {
        if (const ToolInfo mirror = ToolController::getToolInfoForLua(kMagicMirror)) {
            mirror.setCNT(mirror.getCNT() - 1);
            // The count is lowered first, so that whoever hears these two messages reads the new
            // number.
            CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
            CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
        }
        CCSafeNotificationCenter::postNotification(MIRRO_SELECT_REFRESH,
                                                   Dictionary{{"cmd", kCommand}, {"params", reply}});
    });
}
