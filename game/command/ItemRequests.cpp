/*
 * Hands the replies of the item dialogs to ToolController, which keeps the items and the running
 * statuses. Both replies update it first and only then tell the dialog, by a notification or by
 * the callback.
 */
#include "game/command/ItemRequests.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

void ComposeLuaCommand::onReply(const Dictionary& params) {
    for (const Dictionary& item : params.array("itemlist").records()) ToolController::pushAddTool(item);
    CCSafeNotificationCenter::postNotification(NOTIFY_ITEM_COMPOSE_END);
}

void ShowStatusItemCmd::onReply(const Dictionary& params) {
    Dictionary running;
    for (const Dictionary& status : params.array("statusItems").records()) {
        // The key is the status's "type2" as text, so 7 is filed under "7".
        running.set(std::to_string(status.integer("type2")), status);
    }
    ToolController::setStatusItems(running);
    if (answered_) answered_();
}
