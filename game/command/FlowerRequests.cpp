#include "game/command/FlowerRequests.h"

#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonChat.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"

FlowerCanvassCdCommand::FlowerCanvassCdCommand(const std::string& uid) : LuaCommandBase("flower.canvass.cd") {
    putParam("uid", uid);
}

void FlowerCanvassCdCommand::onReply(const Dictionary& reply) {
    if (!reply.has("errorCode")) CCSafeNotificationCenter::postNotification(GET_FLOWER_CANVASS_CD_COMMAND, reply);
}

FlowerCanvassCommand::FlowerCanvassCommand(std::string uid, std::string name)
    : LuaCommandBase("flower.canvass"), uid_(std::move(uid)), name_(std::move(name)) {
    constexpr int kChatMessage = 33;
    putParam("uid", uid_);
    putParam("post", kChatMessage);
}

void FlowerCanvassCommand::onReply(const Dictionary& reply) {
    if (reply.has("errorCode")) return;
    // The text's id with the name that it takes.
    const std::string call = "9450292|" + name_;
    CCCommonUtilsForLua::shareInKindom(call, {uid_});
    if (GlobalData::playerInfo().isInAlliance()) CCCommonUtilsForLua::shareInAlliance(call, {uid_});
    CCSafeNotificationCenter::postNotification(GET_FLOWER_CANVASS_COMMAND, reply);
}

void FlowerCanvassCommand::errorCallBack(const Dictionary& reply) {
    CCCommonUtilsForLua::flyText(getLang(reply.text("errorCode")));
}
