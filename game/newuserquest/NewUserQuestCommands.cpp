/*
 * Passes the server's answers to the controller and tells the open screens by notification. A
 * task's state changes at the press through show, so a good answer only brings the items, while a
 * refusal calls show again to undo it. The final reward has no such early step: its status changes
 * with the answer.
 */
#include "game/newuserquest/NewUserQuestCommands.h"

#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GCMRewardController.h"
#include "host/PortActController.h"

void CmdNewUserQuestData::onReply(const Dictionary& params) { carnival().praseData(params); }

// The end time keeps its former value here, so while that is still 0 the icon is asked to show but
// isn't built.
void CmdNewUserQuestData::errorCallBack(const Dictionary&) { carnival().setIsOldAccount(false); }

void CmdNewUserQuestReward::onReply(const Dictionary& params) {
    GCMRewardController::retReward2(params.array("award"));
    PortActController::flyReward(NewUserQuestController::getRewardTable(task_->rewards), true);
}

void CmdNewUserQuestReward::errorCallBack(const Dictionary& params) {
    StrictCommand::errorCallBack(params);
    show(CarnivalTask::Complete);
}

void CmdNewUserQuestReward::show(int state) const {
    // The state goes first, because the view that hears of the day reads it again for its rows and
    // badges.
    carnival().updateTask(task_->id, state);
    CCSafeNotificationCenter::postNotification(MSG_NewQuestRefreshDay, std::to_string(task_->day));
}

void CmdNewUserQuestEndReward::onReply(const Dictionary& params) {
    GCMRewardController::retReward2(params.array("award"), true);
    // An answer without a status counts as claimed, which is what makes the reward popup disable
    // its button.
    carnival().finalStatus = params.integer("finalStatus", NewUserQuestController::FinalClaimed);
    CCSafeNotificationCenter::postNotification(MSG_NewUserQuestEndReward);
}
