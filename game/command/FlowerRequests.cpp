#include "game/command/FlowerRequests.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/CommonChat.h"
#include "host/PlayerInfo.h"

namespace {

void tell(Notification name, const Dictionary& reply, const std::string& uid) {
    Dictionary told = reply.copy();
    told.set("uid", uid);
    CCSafeNotificationCenter::postNotification(name, told);
}

}  // namespace

FlowerCanvassCdCommand::FlowerCanvassCdCommand(std::string uid)
    : LuaCommandBase("flower.canvass.cd"), uid_(std::move(uid)) {
    putParam("uid", uid_);
}

void FlowerCanvassCdCommand::onReply(const Dictionary& reply) { tell(GET_FLOWER_CANVASS_CD_COMMAND, reply, uid_); }

FlowerCanvassCommand::FlowerCanvassCommand(std::string uid, std::string name)
    : LuaCommandBase("flower.canvass"), uid_(std::move(uid)), name_(std::move(name)) {
    constexpr int kChatMessage = 33;
    putParam("uid", uid_);
    putParam("post", kChatMessage);
}

void FlowerCanvassCommand::onReply(const Dictionary& reply) {
    // The text's id with the name that it takes.
    const std::string call = "9450292|" + name_;
    CCCommonUtilsForLua::shareInKindom(call, {uid_});
    if (GlobalData::playerInfo().isInAlliance()) CCCommonUtilsForLua::shareInAlliance(call, {uid_});
    tell(GET_FLOWER_CANVASS_COMMAND, reply, uid_);
}
