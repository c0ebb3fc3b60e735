/*
 * Passes the reply to the ranking request on unchanged as a notification, so the screen and the
 * command needn't know each other.
 */
#include "game/NewKingdomWar/NewKingdomRankCmd.h"

#include "game/NewKingdomWar/NewKingdomWarNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void NewKingdomRankCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kKingdomWarRanking, params);
}
