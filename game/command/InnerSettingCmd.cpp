/*
 * Sends settings to the game server and turns good replies into changes of the player's record or
 * into a notification. SettingRequest::onReply() runs the caller's callback first and the
 * subclass's take() after it; a request without a take() of its own leaves the reply to the
 * callback.
 */
#include "game/command/InnerSettingCmd.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/HostSettings.h"
#include "host/PlayerInfo.h"

void SettingRequest::onReply(const Dictionary& params) {
    // At this point take() hasn't run yet, so the callback still finds the old value in the
    // player's record.
    if (callback) callback(params);
    take(params);
}

SettingSwitchCmd::SettingSwitchCmd(std::string name, std::string_view parameter, int isOn)
    : SettingRequest(std::move(name)), parameter_(parameter) {
    // isOn() looks the sent value up through the stored view, so the text behind the name must
    // outlive the command.
    putParam(parameter, isOn);
}

bool SettingSwitchCmd::takeShown(const Dictionary& params, std::string_view field) {
    // Without "show" the record stays as it is, and bannercmd takes the false as a reason not to
    // call the chat service.
    if (!params.has("show")) return false;
    GlobalData::playerInfo().set(field, params.number("show") == 1);
    return true;
}

// The server says no more than that it did so.
void SetUserEquipShowCommand::take(const Dictionary&) { GlobalData::playerInfo().set("showEquip", isOn()); }

void bannercmd::take(const Dictionary& params) {
    if (takeShown(params, "shouldShowBanner")) hostSettings::callChatServericeFunByID(ChatService::FlagChanged);
}

supermanDesGetCommand::supermanDesGetCommand(const std::string& uid, int serverId)
    : SettingRequest("celebrity.desc.get") {
    putParam("uid", uid);
    putParam("serverId", serverId);
}

void supermanDesGetCommand::take(const Dictionary& params) {
    if (params.has("description")) CCSafeNotificationCenter::postNotification(kSupermanTip, params.text("description"));
}

supermanDesSaveCommand::supermanDesSaveCommand(const std::string& description) : SettingRequest("celebrity.desc.save") {
    putParam("description", description);
}
