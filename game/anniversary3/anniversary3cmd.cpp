#include "game/anniversary3/anniversary3cmd.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"

bool Anniversary3Cmd::handleReceive(const Dictionary& reply) {
    if (reply.text("cmd") == getName()) GameController::removeWaitInterface();
    return LuaCommandBase::handleReceive(reply);
}

void Anniversary3Cmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kFeastData, params);
}

void Anniversary3CakeCmd::onReply(const Dictionary&) { CCSafeNotificationCenter::postNotification(kFeastCake); }

void Anniversary3BoxCmd::onReply(const Dictionary& params) {
    if (params.integer("success") == 1) CCSafeNotificationCenter::postNotification(kFeastBox, getData()["boxIdx"]);
}
