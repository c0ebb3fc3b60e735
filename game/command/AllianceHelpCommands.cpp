#include "game/command/AllianceHelpCommands.h"

#include "CommonLib/Lang.h"
#include "game/alliance/AllianceHelpNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

void AllianceHelpCmd::errorCallBack(const Dictionary& params) {
    const std::string code = params.text("errorCode");
    if (CCCommonUtilsForLua::isAllowShowHandleRecieveErrorDialog(code)) CCCommonUtilsForLua::flyText(getLang(code));
}

void AllianceShowHelpCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kAllianceHelpData, params);
}

std::shared_ptr<AllianceRenderHelpCmd> AllianceRenderHelpCmd::create(const std::string& helpId) {
    auto command = std::make_shared<AllianceRenderHelpCmd>("al.renderhelp");
    command->putParam("helpId", helpId);
    return command;
}
