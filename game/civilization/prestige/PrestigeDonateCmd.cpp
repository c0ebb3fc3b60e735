#include "game/civilization/prestige/PrestigeDonateCmd.h"

#include "CommonLib/Request.h"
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

bool PrestigeDonateCmd::isAwaited() { return isRequested("civilization.prestige.donate"); }

bool PrestigeDonateCmd::handleReceive(const Dictionary& reply) {
    if (!LuaCommandBase::handleReceive(reply)) return false;
    CCSafeNotificationCenter::postNotification(kCivilizationDonateAnswered);
    return true;
}

void PrestigeDonateCmd::onReply(const Dictionary& params) {
    if (params.has("prestigeValueLimit")) CivilizationController::setNowDonate(params.number("prestigeValueLimit"));
    CCSafeNotificationCenter::postNotification(kCivilizationDonated, params);
}
