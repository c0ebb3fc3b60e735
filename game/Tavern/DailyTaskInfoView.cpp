// One daily task in full, with what it brings.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "TaskEverydayInfoViewCell_ui.h"
#include "TaskEverydayInfoView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/Tavern/DailyTaskLook.h"
#include "game/controller/DailyTaskController.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"

// Shows one task and the list of its rewards. create picks the task and asks for the reward's
// contents; the list is filled on entering and once more when the contents arrive.
class DailyTaskInfoView : public PopupBaseView {
public:
    static std::shared_ptr<DailyTaskInfoView> create(const std::string& taskId);

    void onEnter() override;
    void onDispatchButtonClick();
    // Leads to where the task is done and claims nothing: its button shows only while the task is
    // in progress.
    void onAwardButtonClick() { dailyTasks().goActTarget(task_->id); }

    std::shared_ptr<TaskEverydayInfoView_ui> ui;

private:
    void getRewardDetailBack();

    DailyTaskPtr task_;
    /// As it was at the opening: the main city may rise meanwhile.
    std::string rewardId_;
};

/// One of the task's rewards.
class DailyTaskInfoCell : public TableViewCell {
public:
    static std::shared_ptr<DailyTaskInfoCell> create();
    void refreshCell(const RewardEntry& reward);

    std::shared_ptr<TaskEverydayInfoViewCell_ui> ui;
};

namespace {

const ScreenRows screens{{"DailyTaskInfoView", creates<&DailyTaskInfoView::create>, {"2801"}, Shown::Full}};

}  // namespace

std::shared_ptr<DailyTaskInfoView> DailyTaskInfoView::create(const std::string& taskId) {
    const DailyTaskPtr task = dailyTasks().getConfiguredTask(taskId);
    auto view = std::make_shared<DailyTaskInfoView>();
    // An unknown id opens no popup.
    if (!task || !TaskEverydayInfoView_ui::create(*view)) return nullptr;
    view->task_ = task;
    // Fixed here so that the request below and every later filling of the list use the same id.
    view->rewardId_ = task->rewardId();
    view->setTitleName(getLang("167548"));
    const auto& ui = *view->ui;
    DailyTaskLook{ui.m_nameLabel, ui.m_detail_0Label, ui.m_progress_01Label, ui.m_progressSprite, ui.m_pictureNode}
        .show(*task);
    // Complete shows the button that claims, InProgress the one that leads to the task; a claimed
    // task shows neither.
    ui.m_dispatchButton->setVisible(task->state == DailyTaskInfo::Complete);
    ui.m_awardButton->setVisible(task->state == DailyTaskInfo::InProgress);
    GlobalData::checkAndRequestRewardData(view->rewardId_);
    return view;
}

void DailyTaskInfoView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this] { getRewardDetailBack(); });
    // Fills the list without waiting for the message, as the contents may have been there before
    // the view was entered.
    getRewardDetailBack();
}

void DailyTaskInfoView::getRewardDetailBack() {
    ui->updateTableViewDataSource<DailyTaskInfoCell>(ui->m_ListTableView, rewardsOf(rewardId_));
}

/// The page below shows what comes of it.
void DailyTaskInfoView::onDispatchButtonClick() {
    closeSelf();
    DailyTaskController::getReward(task_->id);
}

std::shared_ptr<DailyTaskInfoCell> DailyTaskInfoCell::create() {
    auto cell = std::make_shared<DailyTaskInfoCell>();
    if (!TaskEverydayInfoViewCell_ui::create(*cell)) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    return cell;
}

void DailyTaskInfoCell::refreshCell(const RewardEntry& reward) {
    // An item gets its look and name from its id, any other reward from its type.
    RewardLook look = reward.isItem() ? itemLook(reward) : typeLook(reward.type);
    if (reward.isItem()) look.sheet = CCLoadSpriteType_GOODS;
    // An item's picture is drawn at 45 on a ground of 50, which leaves a margin; other pictures
    // fill the ground.
    look.draw(*ui->m_iconNode, {.picture = reward.isItem() ? 45.0F : 50.0F, .ground = 50});
    ui->m_detail_1Label->setString(reward.isItem() ? CCCommonUtilsForLua::getNameById(reward.id) : look.name);
    ui->m_numLabel->setString(reward.countText("×"));
}
