/*
 * Fills a row with one daily task and passes its buttons on to the controller or to the popup
 * about the task. refreshCell has to run before any button is pressed, since the handlers read the
 * task it stores.
 */
#include "game/Tavern/DailyTaskCell.h"

#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "game/Tavern/DailyTaskLook.h"
#include "game/controller/DailyTaskController.h"
#include "host/CCLoadSprite.h"
#include "host/RewardData.h"

std::shared_ptr<DailyTaskCell> DailyTaskCell::create() {
    auto cell = std::make_shared<DailyTaskCell>();
    if (!TaskEverydayViewCell_ui::create(*cell)) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    return cell;
}

void DailyTaskCell::refreshCell(const DailyTaskPtr& task) {
    task_ = task;
    DailyTaskLook{ui->m_nameLabel, ui->m_detailLabel, ui->m_progress_01Label, ui->m_progress_01Sprite,
                  ui->m_pictureNode}
        .show(*task);
    // One of the two buttons shows at a time: the way to the task while it is in progress, the
    // award afterwards.
    ui->m_goButton->setVisible(task->state == DailyTaskInfo::InProgress);
    ui->m_award_01Button->setVisible(task->state != DailyTaskInfo::InProgress);
    const std::string reward = task->rewardId();
    // Requested ahead for the popup that the help button opens.
    if (!task->isRecommended() && !reward.empty()) GlobalData::checkAndRequestRewardData(reward);
}

void DailyTaskCell::onGoButtonClick() { dailyTasks().goActTarget(task_->id); }

void DailyTaskCell::onAward_01ButtonClick() { DailyTaskController::getReward(task_->id, !task_->isRecommended()); }

void DailyTaskCell::onHelpButtonClick() { openFull("DailyTaskInfoView", {task_->id}); }
