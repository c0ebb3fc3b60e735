/*
 * Asks when the next call for flowers is possible, and posts such a call once the server grants
 * it. The call goes to the chats before its notification, so listeners hear of it when it is
 * already shared.
 */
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

FlowerCanvassCommand::FlowerCanvassCommand(const std::string& uid, std::string name)
    : FlyTextCommand("flower.canvass"), name_(std::move(name)) {
    constexpr int kChatMessage = 33;
    putParam("uid", uid);
    putParam("post", kChatMessage);
}

void FlowerCanvassCommand::onReply(const Dictionary& reply) {
    // The text's id with the name that it takes.
    const std::string call = "9450292|" + name_, uid = getData().text("uid");
    // The name "Ann" gives the text "9450292|Ann", and the uid goes along separately.
    CCCommonUtilsForLua::shareInKindom(call, {uid});
    // Without an alliance there is no second chat to share it in.
    if (GlobalData::playerInfo().isInAlliance()) CCCommonUtilsForLua::shareInAlliance(call, {uid});
    CCSafeNotificationCenter::postNotification(GET_FLOWER_CANVASS_COMMAND, reply);
}
