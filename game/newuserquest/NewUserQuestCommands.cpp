#include "game/newuserquest/NewUserQuestCommands.h"

#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GCMRewardController.h"
#include "host/PortActController.h"

namespace {

NewUserQuestController& carnival() { return NewUserQuestController::getInstance(); }

void receive(const Dictionary& params, bool isFinal) {
    const Array award = params.array("award");
    if (award.empty()) return;
    PortActController::flyReward(award, true);
    GCMRewardController::retReward2(award, isFinal);
}

}  // namespace

void CmdNewUserQuestData::onReply(const Dictionary& params) { carnival().praseData(params); }

void CmdNewUserQuestData::errorCallBack(const Dictionary& params) {
    carnival().onDataRefused(params.text("errorCode"));
}

void CmdNewUserQuestReward::onReply(const Dictionary& params) {
    receive(params, false);
    carnival().updateTask(taskId_, CarnivalTask::Claimed);
    CCSafeNotificationCenter::postNotification(MSG_NewQuestRefreshDay, std::to_string(day_));
}

void CmdNewUserQuestEndReward::onReply(const Dictionary& params) {
    receive(params, true);
    carnival().finalStatus = params.integer("finalStatus", NewUserQuestController::FinalClaimed);
    CCSafeNotificationCenter::postNotification(MSG_NewUserQuestEndReward);
}
