/*
 * Passes on the server's prestige answers: one command stores them in the controller before
 * announcing them, the other only announces them and leaves the controller unchanged.
 */
#include "game/civilization/CivilizationCmd.h"

#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void PrestigeDonateInfoCmd::onReply(const Dictionary& params) {
    civilizations().setAllCivPrestige(params, true);
    CCSafeNotificationCenter::postNotification(kCivilizationDonateInfo, params);
}

void CivilizationCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kCivilizationInfo, params);
}
