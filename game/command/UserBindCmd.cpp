#include "game/command/UserBindCmd.h"

#include "CommonLib/Lang.h"
#include "game/utility/BoundFacebook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameController.h"

UserBindCmd::UserBindCmd(Facebook account) : LuaCommandBase("user.bind"), id_(account.id), name_(account.name) {
    constexpr int kBind = 1;
    for (const char* other :
         {"googlePlay", "googleAccountName", "deviceId", "mail", "pass", "bindId", "bindPf", "inputCode"})
        putParam(other, "");
    putParam("facebook", account.id);
    putParam("facebookAccountName", account.name);
    putParam("accessToken", account.accessToken);
    putParam("optType", kBind);
}

void UserBindCmd::onReply(const Dictionary& reply) {
    // The account is tied to another city already.
    if (!reply.text("gameUid").empty()) return errorCallBack(reply);
    GameController::removeWaitInterface();
    setBoundFacebook(id_, name_);
    CCCommonUtilsForLua::flyHint(getLang("105290"));
    CCSafeNotificationCenter::postNotification(kAccountBound);
}

void UserBindCmd::errorCallBack(const Dictionary&) {
    GameController::removeWaitInterface();
    CCCommonUtilsForLua::flyText(getLang("105291"));
}
