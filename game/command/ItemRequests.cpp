#include "game/command/ItemRequests.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

void ComposeLuaCommand::onReply(const Dictionary& params) {
    for (const Value& item : params.array("itemlist")) ToolController::pushAddTool(item.dictionary());
    CCSafeNotificationCenter::postNotification(NOTIFY_ITEM_COMPOSE_END);
}

void ShowStatusItemCmd::onReply(const Dictionary& params) {
    Dictionary running;
    for (const Value& status : params.array("statusItems")) {
        running.set(std::to_string(status.dictionary().integer("type2")), status.dictionary());
    }
    ToolController::setStatusItems(running);
    if (answered_) answered_();
}
