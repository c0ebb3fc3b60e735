#include "game/command/DragonCivUnlockCmd.h"

#include "CommonLib/Lang.h"
#include "game/NewDragon/DragonManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

bool DragonCivUnlockCmd::handleReceive(const Dictionary& reply) {
    if (reply.text("cmd") != getName()) return false;
    if (!reply["params"].isDictionary()) return true;
    const Dictionary params = reply.dictionary("params");
    if (params.has("errorCode")) {
        CCCommonUtilsForLua::flyText(getLang(params.text("errorCode")));
    } else {
        // The reply doesn't tell the new dragon.
        DragonManager::getInstance().updateDragonInfo();
    }
    CCSafeNotificationCenter::postNotification(NOTIFY_DRAGON_CIV_UNLOCK_BACK, getData().text("petDragonTableId"));
    return true;
}
