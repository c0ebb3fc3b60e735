#include "game/command/ChapterCommands.h"

#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

void ChapterRefreshCommand::onReply(const Dictionary& params) {
    ChapterController::getInstance().praseData(params);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

/// The tasks stay as they were: only the host hears that there is no chapter to be had.
void ChapterRefreshCommand::errorCallBack(const Dictionary&) {
    ChapterController::getInstance().init = true;
    ChapterController::postChapterId(0);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

void ChapterTaskGetRewardCommand::onReply(const Dictionary& params) {
    if (const Array award = params.array("award"); !award.empty()) {
        if (!isListed_) PortActController::flyReward(award, true);
        RewardController::retReward(award);
    }
    ChapterController& chapters = ChapterController::getInstance();
    chapters.onClaimed(params.dictionary("infoDic").text("id"));
    if (params.has("storyTaskList")) chapters.praseData(params);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_REWARD);
}

void ChapterTaskGetRewardCommand::errorCallBack(const Dictionary& params) {
    flyRefusalUnlessHostDoes(params);
    ChapterController::getInstance().onClaimRefused(params.dictionary("infoDic").text("id"));
}
