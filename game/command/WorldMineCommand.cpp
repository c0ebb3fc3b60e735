/*
 * Passes each reply on as the notification chosen at construction; a claimed reward is taken in
 * before it is posted.
 */
#include "game/command/WorldMineCommand.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/GCMRewardController.h"

void WorldMineCommand::onReply(const Dictionary& reply) { CCSafeNotificationCenter::postNotification(notice_, reply); }

void WorldMineGetRewardCommand::onReply(const Dictionary& reply) {
    GCMRewardController::retReward2(reply["reward"], true);
    WorldMineCommand::onReply(reply);
}
