/*
 * Sends a donation of some count of one item and spreads the reply. A new limit goes to the
 * controller before the notification is posted, so an observer runs after the controller was told.
 */
#include "game/civilization/prestige/PrestigeDonateCmd.h"

#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"

PrestigeDonateCmd::PrestigeDonateCmd(int count, const std::string& itemUUid)
    : LuaCommandBase("civilization.prestige.donate") {
    putParam("itemUUid", itemUUid);
    putParam("num", count);
}

void PrestigeDonateCmd::donate(int count, const std::string& itemUUid) {
    std::make_shared<PrestigeDonateCmd>(count, itemUUid)->send();
}

void PrestigeDonateCmd::onReply(const Dictionary& params) {
    // A reply without the limit leaves the controller alone.
    if (params.has("prestigeValueLimit")) CivilizationController::setNowDonate(params.number("prestigeValueLimit"));
    CCSafeNotificationCenter::postNotification(kCivilizationDonated, params);
}
