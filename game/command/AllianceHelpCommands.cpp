#include "game/command/AllianceHelpCommands.h"

#include "game/alliance/AllianceHelpNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void AllianceShowHelpCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kAllianceHelpData, params);
}
