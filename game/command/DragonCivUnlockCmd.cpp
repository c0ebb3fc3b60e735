#include "game/command/DragonCivUnlockCmd.h"

#include "game/NewDragon/DragonManager.h"
#include "host/CCSafeNotificationCenter.h"

void DragonCivUnlockCmd::onReply(const Dictionary&) {
    // The reply doesn't tell the new dragon.
    DragonManager::getInstance().updateDragonInfo();
    CCSafeNotificationCenter::postNotification(NOTIFY_DRAGON_CIV_UNLOCK_BACK, getData().text("petDragonTableId"));
}

void DragonCivUnlockCmd::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    CCSafeNotificationCenter::postNotification(NOTIFY_DRAGON_CIV_UNLOCK_BACK, getData().text("petDragonTableId"));
}
