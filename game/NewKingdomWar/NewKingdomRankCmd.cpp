#include "game/NewKingdomWar/NewKingdomRankCmd.h"

#include "CommonLib/Lang.h"
#include "game/NewKingdomWar/NewKingdomWarNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

void NewKingdomRankCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kKingdomWarRanking, params);
}

void NewKingdomRankCmd::errorCallBack(const Dictionary& params) {
    CCCommonUtilsForLua::flyText(getLang(params.text("errorCode")));
}
