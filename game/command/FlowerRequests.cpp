#include "game/command/FlowerRequests.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/CommonChat.h"
#include "host/PlayerInfo.h"

FlowerCanvassCdCommand::FlowerCanvassCdCommand(const std::string& uid) : StrictCommand("flower.canvass.cd") {
    putParam("uid", uid);
}

void FlowerCanvassCdCommand::onReply(const Dictionary& reply) {
    CCSafeNotificationCenter::postNotification(GET_FLOWER_CANVASS_CD_COMMAND, reply);
}

FlowerCanvassCommand::FlowerCanvassCommand(std::string uid, std::string name)
    : FlyTextCommand("flower.canvass"), uid_(std::move(uid)), name_(std::move(name)) {
    constexpr int kChatMessage = 33;
    putParam("uid", uid_);
    putParam("post", kChatMessage);
}

void FlowerCanvassCommand::onReply(const Dictionary& reply) {
    // The text's id with the name that it takes.
    const std::string call = "9450292|" + name_;
    CCCommonUtilsForLua::shareInKindom(call, {uid_});
    if (GlobalData::playerInfo().isInAlliance()) CCCommonUtilsForLua::shareInAlliance(call, {uid_});
    CCSafeNotificationCenter::postNotification(GET_FLOWER_CANVASS_COMMAND, reply);
}
