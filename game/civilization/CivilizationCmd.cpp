#include "game/civilization/CivilizationCmd.h"

#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"

bool CivilizationCmd::handleReceive(const Dictionary& reply) {
    if (!LuaCommandBase::handleReceive(reply)) return false;
    CCSafeNotificationCenter::postNotification(kCivilizationAnswered);
    return true;
}

void CivilizationCmd::onReply(const Dictionary& params) {
    CivilizationController::getInstance().setAllCivPrestige(params, true);
    CCSafeNotificationCenter::postNotification(kCivilizationDonateInfo, params);
    CCSafeNotificationCenter::postNotification(kCivilizationInfo, params);
}
