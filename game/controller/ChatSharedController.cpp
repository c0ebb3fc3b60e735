/*
 * Posts event messages to chat and answers taps on them. A message carries a JSON attachment with
 * the text's id and fillings for display, and an action array for the tap. That array begins with
 * the key, and touchMsg decides by this first entry.
 */
#include "game/controller/ChatSharedController.h"

#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/debug.h"
#include "game/controller/ActivityController.h"
#include "host/ChatController.h"
#include "host/GameClock.h"
#include "host/Json.h"

namespace {

// Brings the host's "shareCommonMsg" event to touchMsg.
const EventRows events{
    {"shareCommonMsg", [](const Value& data, std::string_view) { ChatSharedController::touchMsg(data.array()); }},
};

}  // namespace

void ChatSharedController::onSharedChatDialog(ChannelMsgType channel, const ItemId& dialog, const Value& param,
                                              const std::string& key, const Value& info) {
    constexpr int kSharedMessage = 32;
    Dictionary description{{"useDialog", true}, {"text", dialog.text()}};
    if (param) description.set("dialogExtra", param);
    Array action{key};
    // Without info the array holds the key alone.
    if (info) action.add(info);
    const std::string attachment = json::write(Dictionary{{"description", description}, {"actionArgs", action}});
    MyPrint(attachment);
    ChatController::sendCountryOldChatFromStandalone(channel, kSharedMessage, getLang(dialog), dialog.text(),
                                                     attachment);
}

void ChatSharedController::touchMsg(const Array& action) {
    MyPrint(action);
    if (action[0].text() != "activityShared_57133") return;
    const ActivityObj event = ActivityController::getActObj("57133");
    const double now = getWorldTime();
    // A message can outlast its event, so the times are checked at the tap; the end itself is
    // already too late.
    if (event && event.startTime() <= now && now < event.endTime()) ActivityController::shouActUIById("57133");
}
