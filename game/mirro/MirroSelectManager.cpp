#include "game/mirro/MirroSelectManager.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

void MirroSelectManager::initMirroConfig(const Dictionary& login) {
    const Dictionary mirror = login.dictionary("dataConfig").dictionary("magic_mirror");
    if (mirror.has("k1")) mirroMaxUseTime = mirror.integer("k1");
    for (std::size_t i = 0; i < unlockLevels.size(); ++i) {
        unlockLevels[i] = mirror.integer("k" + std::to_string(i + 2), unlockLevels[i]);
    }
    mirroFindCount = login.dictionary("mixedInfo").integer("mirrorFindCount", mirroFindCount);
}

int MirroSelectManager::getMinUnlockLevel() const {
    return *std::min_element(unlockLevels.begin(), unlockLevels.end());
}

void MirroSelectManager::searchMirro(const MirroSelectType& type, const std::string& itemUuid) {
    constexpr char kCommand[] = "search.user.byresource";
    const Dictionary params{
        {"type", static_cast<int>(type.resource)}, {"itemUUid", itemUuid}, {"typeName", getLang(type.name)}};
    request(&getInstance(), kCommand, params, [kCommand](const Dictionary& reply) {
        if (const ToolInfo mirror = ToolController::getToolInfoForLua(kMagicMirror)) {
            mirror.setCNT(mirror.getCNT() - 1);
            CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
            CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
        }
        CCSafeNotificationCenter::postNotification(MIRRO_SELECT_REFRESH,
                                                   Dictionary{{"cmd", kCommand}, {"params", reply}});
    });
}
