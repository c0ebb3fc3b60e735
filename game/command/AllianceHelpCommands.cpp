#include "game/command/AllianceHelpCommands.h"

#include "game/alliance/AllianceHelpNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void AllianceShowHelpCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kAllianceHelpData, params);
}

std::shared_ptr<AllianceRenderHelpCmd> AllianceRenderHelpCmd::create(const std::string& helpId) {
    auto command = std::make_shared<AllianceRenderHelpCmd>("al.renderhelp");
    command->putParam("helpId", helpId);
    return command;
}
