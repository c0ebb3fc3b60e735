/*
 * Takes in the answers about chapter tasks: the controller is updated first, then notifications
 * tell listeners to look again. A failed refresh still posts MSG_GET_TASK_INFO, so whoever waits
 * for it is not left hanging.
 */
#include "game/command/ChapterCommands.h"

#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

/// An answer without data brings no chapter, either.
bool ChapterRefreshCommand::handleReceive(const Dictionary& reply) {
    const bool isMine = StrictCommand::handleReceive(reply);
    // Only a reply to this request may count as a failure, so the base decides first whose it is.
    if (isMine && !reply["params"].isDictionary()) errorCallBack({});
    return isMine;
}

void ChapterRefreshCommand::onReply(const Dictionary& params) {
    chapters().praseData(params);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

/// The tasks stay as they were: only the host hears that there is no chapter to be had.
void ChapterRefreshCommand::errorCallBack(const Dictionary&) {
    chapters().init = true;
    ChapterController::postChapterId(0);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

void ChapterTaskGetRewardCommand::onReply(const Dictionary& params) {
    if (params.has("award")) {
        const Array award = params.array("award");
        if (!isListed_ && !award.empty()) PortActController::flyReward(award, true);
        // The award is taken in even when the flight was left out for a listed task.
        RewardController::retReward(award);
    }
    // The task is completed before a new storyTaskList is parsed, so the fresh list comes last and
    // stands as it was sent.
    chapters().completeTask(params.dictionary("infoDic").text("id"));
    if (params.has("storyTaskList")) chapters().praseData(params);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_REWARD);
}

void ChapterTaskGetRewardCommand::errorCallBack(const Dictionary& params) {
    flyRefusalUnlessHostDoes(params);
    // The request's own id tells the controller which claim failed.
    chapters().onClaimRefused(getData().text("id"));
}
