/*
 * Turns the server's answers about the feast into notifications for its screen, and makes the
 * requests by name.
 */
#include "game/anniversary3/anniversary3cmd.h"

#include "host/CCSafeNotificationCenter.h"

void Anniversary3Cmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kFeastData, params);
}

// Where the reply has no dictionary under "params", `onReply` is called from here, so the cake is
// still announced. A reply that the base class turns down ends before that.
bool Anniversary3CakeCmd::handleReceive(const Dictionary& reply) {
    if (!StrictCommand::handleReceive(reply)) return false;
    if (!reply["params"].isDictionary()) onReply({});
    return true;
}

void Anniversary3CakeCmd::onReply(const Dictionary&) { CCSafeNotificationCenter::postNotification(kFeastCake); }

void Anniversary3BoxCmd::onReply(const Dictionary& params) {
    Dictionary told = params;
    // The number comes from the request's own data, so the screen can tell which box was answered.
    told.set("box_index", getData()["boxIdx"]);
    CCSafeNotificationCenter::postNotification(kFeastBox, told);
}

std::shared_ptr<LuaCommandBase> createCmd(std::string_view name, int about) {
    if (name == "cmdAnniversary3") return std::make_shared<Anniversary3Cmd>();
    if (name == "cmdAnniversary3Cake") return std::make_shared<Anniversary3CakeCmd>(about);
    if (name == "cmdAnniversary3Box") return std::make_shared<Anniversary3BoxCmd>(about);
    return nullptr;
}
