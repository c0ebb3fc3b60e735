// The page of the event for players who return: its tasks, and the bonus for claiming enough of them.
#include "ActivityRecallTaskCell_ui.h"
#include "ActivityRecallTaskView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/recall/RecallController.h"
#include "game/recall/RecallNotifications.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "host/PopupViewController.h"

// Fills a table with the tasks of the event, and a bar with the progress toward the bonus.
// create() builds the page without tasks and asks the controller for them; their arrival, heard
// from onEnter() on, runs showTasks(), which sets the texts, the bar and the table. A tap on a
// cell shows the task's reward, asks for it, or leads to where the task is done. The reply to a
// claim comes back to the page as a notification, and the bar and the cells are filled again.
// Cells look their task up in the controller by id at each use, and keep no copy.
class RecallTaskView : public ActivityDetailBase {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kRecallTasks, [this] { showTasks(); });
        CCSafeNotificationCenter::observe(this, kRecallTaskReward, [this] {
            // A claim changes the number of claimed tasks as well as the cells, so the bar and the
            // list are both renewed. The texts stay as showTasks() set them.
            refreshMiddle();
            refreshList();
        });
    }

    std::shared_ptr<ActivityRecallTaskView_ui> ui;

private:
    void showTasks();
    void refreshMiddle();
    void refreshList();
    std::string buffText() const;
};

class RecallTaskCell : public TableViewCell {
public:
    static std::shared_ptr<RecallTaskCell> create();
    void refreshCell(const std::string& id);

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<ActivityRecallTaskCell_ui> ui;

private:
    void showButton(const RecallTask& task, bool isReached);
    void showReward() const;
    void act();
    std::string field(std::string_view name) const { return fieldOf(id_, name); }

    // Key for the configured fields as well as for the controller's task. It is set anew at each
    // filling, as the table may use a cell for another task.
    std::string id_;
    /// The reward was asked for since the cell was filled: another tap does nothing.
    bool isInRwding_ = false;
};

namespace {

// A whole of zero or less counts as full, which also avoids a division by zero: 3 of 12 gives 25,
// and 0 of 0 gives 100. The result isn't capped here.
float percentOf(double part, double whole) { return whole > 0 ? static_cast<float>(100 * part / whole) : 100; }

// Two ways to the same create(): by the event, and by the screen's name with the event's id as the
// argument.
const ActivityDetailPage page(RecallController::kActivity, RecallTaskView::create);
const ScreenRows screens{
    {"RecallTaskView", creates<&RecallTaskView::create>, {RecallController::kActivity}, Shown::Node}};

}  // namespace

std::shared_ptr<ActivityDetailBase> RecallTaskView::create(const std::string& id) {
    constexpr int kCastle = 16;
    auto page = std::make_shared<RecallTaskView>(id);
    if (!page->getObj()) return nullptr;
    // Level 16 itself passes. Below it the player reads a hint with the level, and neither the
    // pictures nor the layout are loaded.
    if (FunBuildController::getMainCityLv() < kCastle) {
        CCCommonUtilsForLua::flyHint(getLang("103869", kCastle));
        return nullptr;
    }
    CCLoadSprite::loadDynamicResourceByName("activity_res");
    if (!ActivityRecallTaskView_ui::create(*page)) return nullptr;
    // The numbers for the bar come with the tasks, so it stays hidden until refreshMiddle()
    // decides.
    page->ui->m_proNode->setVisible(false);
    recall().startGetTaskData();
    return page;
}

void RecallTaskView::showTasks() {
    constexpr float kGap = 5;
    // There are two layouts: special tasks show the bonus lines above m_listNode1, the others show
    // the story above m_listNode2.
    const bool isSpecial = recall().isSpecialTask();
    ui->m_desLabel->setString(isSpecial ? "" : getLang(fieldOf(m_id, "story")));
    ui->m_buffLabel->setString(isSpecial ? buffText() : "");
    refreshMiddle();

    Node* area = isSpecial ? ui->m_listNode1 : ui->m_listNode2;
    if (!isSpecial) {
        // The list gets the room that the story leaves, so the story's text must be set before its
        // height is read. With the label at 600 and 120 high, top is 475; an area that starts at
        // 50 then becomes 425 high.
        const float top = ui->m_desLabel->getPositionY() - ui->m_desLabel->getContentSize().height - kGap;
        area->setContentSize(area->getContentSize().width, top - area->getPositionY());
    }
    ui->m_tableView1->setPosition(area->getPosition());
    ui->m_tableView1->setViewSize(area->getContentSize());
    ui->setTableViewDataSource<RecallTaskCell>(ui->m_tableView1, recall().getSortedTaskIds());
}

/// What claiming enough tasks brings, a line for each.
std::string RecallTaskView::buffText() const {
    std::string text = getLang("152261");
    for (const std::string& line : CCCommonUtilsForLua::splitString(fieldOf(m_id, "gear2"), "|")) {
        // The field reads like "a;5|b;10", which adds two lines: text a with 5, and text b with
        // 10. An entry without exactly two parts is left out.
        const auto parts = CCCommonUtilsForLua::splitString(line, ";");
        if (parts.size() == 2) text += "\n" + getLang(parts[0], parts[1]);
    }
    return text;
}

void RecallTaskView::refreshMiddle() {
    const int claimed = recall().getReceiveTaskCnt(), needed = RecallController::getTaskNeedFinishCntToGetBuff();
    // When no number of tasks is set for the bonus, the bar stays hidden even for special tasks.
    ui->m_proNode->setVisible(recall().isSpecialTask() && needed > 0);
    ui->m_progress->setPercentage(percentOf(claimed, needed));
    ui->m_progressText->setString(CC_CMDITOA(claimed) + "/" + CC_CMDITOA(needed));
}

void RecallTaskView::refreshList() {
    // The ids are fetched again, because a claim may change their order. The table keeps its place
    // and size.
    ui->updateTableViewDataSource<RecallTaskCell>(ui->m_tableView1, recall().getSortedTaskIds());
}

std::shared_ptr<RecallTaskCell> RecallTaskCell::create() {
    auto cell = std::make_shared<RecallTaskCell>();
    // Touches go on to the table below, so that the list can still be dragged from a cell.
    cell->setSwallowsTouches(false);
    return ActivityRecallTaskCell_ui::create(*cell) ? cell : nullptr;
}

void RecallTaskCell::refreshCell(const std::string& id) {
    constexpr float kIcon = 80;
    id_ = id;
    isInRwding_ = false;
    // A cell is filled more than once; without this the icons would pile up.
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(field("icon") + ".png", CCLoadSpriteType_GOODS), kIcon,
               false);
    ui->m_desLabel->setString(getLang(field("target"), field("num")));
    // Cleared before the task is looked up, so that a cell whose task is unknown doesn't keep the
    // buttons of the one it showed before.
    ui->m_greenBtn->setVisible(false);
    ui->m_greyBtn->setVisible(false);
    ui->m_btnLabel->setString("");
    const RecallTask* task = recall().getTaskDataById(id);
    if (!task) return;
    // A goal of zero is treated as one: the cell then shows 0/1 and an empty bar, where
    // percentOf() would have given a full one.
    const double goal = task->target_num == 0 ? 1 : task->target_num;
    ui->m_progress->setPercentage(percentOf(task->num, goal));
    ui->m_progressText->setString(CC_CMDITOA(task->num) + "/" + CC_CMDITOA(goal));
    showButton(*task, task->num >= goal);
}

void RecallTaskCell::showButton(const RecallTask& task, bool isReached) {
    // Four cases follow: not reached but with a place to go is green with the task's own text;
    // reached and unclaimed is green with "107516"; reached and claimed is grey with "140238"; not
    // reached and without a place is grey with "107516".
    const bool leadsThere = !isReached && !field("gotype").empty();
    const bool isGreen = leadsThere || (isReached && !task.isReceived);
    ui->m_greenBtn->setVisible(isGreen);
    ui->m_greyBtn->setVisible(!isGreen);
    ui->m_btnLabel->setString(leadsThere                     ? getLang(field("tips_target"))
                              : isReached && task.isReceived ? getLang("140238")
                                                             : getLang("107516"));
}

bool RecallTaskCell::onTouchBegan(float x, float y) {
    return ui->m_touchNode->isPointInside({x, y}) || ui->m_btnTouchNode->isPointInside({x, y});
}

void RecallTaskCell::onTap(float x, float y) {
    // The reward's area is tested first, and wins where the two overlap.
    if (ui->m_touchNode->isPointInside({x, y})) showReward();
    else if (ui->m_btnTouchNode->isPointInside({x, y})) act();
}

void RecallTaskCell::showReward() const {
    if (const RecallTask* task = recall().getTaskDataById(id_); task && !task->reward.empty())
        openDialog("RewardShowView", {task->reward, getLang("103702")});
}

void RecallTaskCell::act() {
    const RecallTask* task = recall().getTaskDataById(id_);
    if (!task || isInRwding_) return;
    if (task->isReached()) {
        // The grey button lies on the same touch area, so taps on a claimed task arrive here too.
        if (task->isReceived) return;
        // Set before the request goes out, so that a second tap can't send it twice. refreshCell()
        // clears it.
        isInRwding_ = true;
        return recall().startRwdTask(id_);
    }
    // Closing the popups ends this cell.
    const std::string type = field("gotype"), target = field("go");
    if (type.empty()) return;
    PopupViewController::removeAllPopupView();
    // From here on just the two local copies are used, and no member of the cell.
    jumpToTarget(type, target.empty() ? "0" : target);
}
