/*
 * Asks the server to give a nickname and, on success, tells the player, remembers the report and
 * posts kNicknameGiven.
 */
#include "game/Nickname/NicknameCmd.h"

#include "CommonLib/Lang.h"
#include "game/Mail/MailNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/KeyValueStore.h"

NicknameCmd::NicknameCmd(const std::string& titleId, const std::string& uid, std::string time, std::string name)
    : FlyTextCommand("nickname.add"), mTime(std::move(time)), mName(std::move(name)) {
    putParam("tableId", titleId);
    putParam("uid", uid);
    // Reads the member, as the parameter has been moved from.
    putParam("time", mTime);
}

void NicknameCmd::onReply(const Dictionary& params) {
    if (params.text("success") != "1") return;
    CCCommonUtilsForLua::flyHint(getLang("165615", mName));
    // The report's time is the key. It is stored before the notification, so an observer that
    // looks it up finds it.
    KeyValueStore::set(mTime, 1);
    CCSafeNotificationCenter::postNotification(kNicknameGiven);
}
