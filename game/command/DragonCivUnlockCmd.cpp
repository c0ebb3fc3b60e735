#include "game/command/DragonCivUnlockCmd.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

void DragonCivUnlockCmd::onReply(const Dictionary&) {
    CCSafeNotificationCenter::postNotification(NOTIFY_DRAGON_CIV_UNLOCK_BACK, getData().text("petDragonTableId"));
}

void DragonCivUnlockCmd::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    CCSafeNotificationCenter::postNotification(NOTIFY_DRAGON_CIV_UNLOCK_BACK, getData().text("petDragonTableId"));
    // Whoever takes the answer for a new dragon lists those that there are.
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}
