/*
 * Turns a task into a row whose button depends on its state, and carries out what the button asks.
 * refreshCell keeps the task pointer that the click handlers read, so it must run before either of
 * them. A claim goes through CmdNewUserQuestReward, which changes the shared task and tells the
 * open view to refresh.
 */
#include "game/newuserquest/NewUserQuestCell.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/newuserquest/CarnivalRewards.h"
#include "game/newuserquest/NewUserQuestCommands.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/utility/navigation.h"
#include "host/CommonHints.h"
#include "host/GuideController.h"
#include "host/PopupViewController.h"

void NewUserQuestCell::refreshCell(const CarnivalTaskPtr& task) {
    task_ = task;
    const int state = task_->state;
    ui->m_label->setString(getLang(task_->dialog, task_->value, task_->progress, task_->value));
    ui->m_gotoButton->setVisible(state == CarnivalTask::Untouched || state == CarnivalTask::Begun);
    ui->m_AwardButton->setVisible(state == CarnivalTask::Complete);
    ui->m_receivedLabel->setVisible(state == CarnivalTask::Claimed);
    CarnivalRewards(*ui).show(readRewards(NewUserQuestController::getRewardTable(task_->rewards)));
}

void NewUserQuestCell::onGotoClick() {
    // Closing the popups ends this cell.
    const CarnivalTaskPtr task = task_;
    // Only an untouched predecessor holds the task back: one that has merely begun is enough, and
    // one the server never told of blocks nothing.
    const bool isBlocked =
        !task->predecessor.empty() && carnival().getTaskState(task->predecessor) == CarnivalTask::Untouched;
    if (isBlocked) return CCCommonUtilsForLua::flyHint(getLang("710011"));
    PopupViewController::removeAllPopupView();
    if (!task->guide.empty()) return GuideController::setGuide(task->guide);
    jumpToTarget(task->gotype, task->go1);
    postEventLog("NewPlayerCarnivalCellGoto", {{"id", task->id}});
}

void NewUserQuestCell::onAwardButtonClick() {
    const auto claim = std::make_shared<CmdNewUserQuestReward>(task_);
    claim->send();
    postEventLog("NewPlayerCarnivalgetQuestReward", {{"id", task_->id}, {"reward", task_->rewards}});
    // Comes last because it makes the view refresh its list, which can give this cell another
    // task; the log above must still name the claimed one.
    claim->show(CarnivalTask::Claimed);
}
