/*
 * Stores each reply in the army's data before posting the notifications, so that observers already
 * find the new state there.
 */
#include "game/Glory6/StrengthenCommands.h"

#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "host/CCSafeNotificationCenter.h"

void Glory6StrengthenInfoCmd::onReply(const Dictionary& params) {
    glory().RefreshArmyData(params.array("skillInfos"), params.integer("count"));
    CCSafeNotificationCenter::postNotification(kSkillsArrived, params);
}

void Glory6StrengthenMakeCmd::onReply(const Dictionary& params) {
    // The reply is itself a single skill, wrapped in an array to pass through the same method as
    // the whole list.
    glory().RefreshArmyData(Array{params}, params.integer("count"));
    CCSafeNotificationCenter::postNotification(kStrengthened, params);
    CCSafeNotificationCenter::postNotification(kSkillsChanged);
}
