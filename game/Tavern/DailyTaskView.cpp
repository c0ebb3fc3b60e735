// The page of today's tasks: the one that is recommended, the others, and the boxes that the day's points open.
#include <algorithm>
#include <array>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "TaskEverydayView_lua_ui.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/Sprite.h"
#include "game/Tavern/DailyTaskCell.h"
#include "game/command/DailyTaskCommands.h"
#include "game/controller/DailyTaskController.h"
#include "game/controller/DailyTaskNotifications.h"
#include "game/utility/QuestRewardInfoView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"

/// No popup of its own: the host puts it into one of its screens.
class DailyTaskView : public Node {
public:
    static std::shared_ptr<DailyTaskView> create();

    void onEnter() override;

    void m_boxButton1Click() { clickIndex(1); }
    void m_boxButton2Click() { clickIndex(2); }
    void m_boxButton3Click() { clickIndex(3); }
    void m_boxButton4Click() { clickIndex(4); }
    void boxDetail();
    void onAward_00ButtonClick() { dailyTasks().getBoxReward(); }

    std::shared_ptr<TaskEverydayView_lua_ui> ui;

private:
    // One of the four boxes along the bar. Its nodes are set in create, while points and rewardId
    // come with each resetBoxReward.
    struct PointBox {
        Sprite* closed = nullptr;
        Node* open = nullptr;
        Label* label = nullptr;
        int points = 0;
        std::string rewardId = {};

        // Zero points mean that the configuration hasn't been read yet, and such a box never
        // counts as reached.
        bool isReached() const { return points > 0 && dailyTasks().allianceTaskNum >= points; }
        void setOpen(bool isOpen) const {
            closed->setVisible(!isOpen);
            open->setVisible(isOpen);
        }
    };
    static constexpr int kBoxes = 4;

    void refreshView();
    /// What the day's box holds comes later.
    static void askForDayBox();
    void resetBoxReward();
    void clickIndex(int box);
    void claimDayBox();
    void getRewardBack(const Value& box);
    // The recommended task isn't in listed_, so it has no say here.
    bool isFinished() const { return listed_.empty() && dailyTasks().isDayBoxClaimed; }
    /// Today's tasks have come: until then the page stays empty.
    bool isFilled_ = false;
    /// Tasks that are still to be done or claimed, without the recommended one.
    std::vector<DailyTaskPtr> listed_;
    // Box 1 is at index 0: box numbers start from 1 in clickIndex, activeIndex_ and the calls to
    // the controller.
    std::array<PointBox, kBoxes> boxes_;
    /// The box that is claimed next, from 1; one more than there are when none is left.
    int activeIndex_ = 1;
    // Stays null if its layout can't be made; the page then works without it.
    std::shared_ptr<DailyTaskCell> recommended_;
};

namespace {

/// Hears of every touch and leaves it to the buttons and the lists.
class TouchArea : public Layer, public FollowsDrags {
public:
    // Has to accept the touch, or its end wouldn't be reported.
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override { ended({x, y}); }
    void onTouchCancelled(float x, float y) override { ended({x, y}); }

    std::function<void(Vec2)> ended;
};

const ScreenRows screens{{"DailyTaskView", creates<&DailyTaskView::create>, {}, Shown::Node}};

}  // namespace

std::shared_ptr<DailyTaskView> DailyTaskView::create() {
    auto view = std::make_shared<DailyTaskView>();
    if (!TaskEverydayView_lua_ui::create(*view)) return nullptr;
    std::make_shared<OpenDailyTaskCommand>()->send();
    if (!CCLoadSprite::loadDynamicResourceByName("dailyTask")) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    if (CCCommonUtilsForLua::isIosAndroidPad()) view->setScale(layout::kTabletScale);
    const auto& ui = *view->ui;
    view->recommended_ = DailyTaskCell::create();
    if (view->recommended_) ui.m_recommendCell->addChild(view->recommended_);
    // Points and rewards keep their defaults until resetBoxReward reads them.
    view->boxes_ = {{{ui.m_rewardSp1, ui.m_boxOpenSprite1, ui.m_numLabel1},
                     {ui.m_rewardSp2, ui.m_boxOpenSprite2, ui.m_numLabel2},
                     {ui.m_rewardSp3, ui.m_boxOpenSprite3, ui.m_numLabel3},
                     {ui.m_rewardSp4, ui.m_boxOpenSprite4, ui.m_numLabel4}}};
    const auto area = std::make_shared<TouchArea>();
    area->setContentSize(view->getContentSize());
    area->setTouchEnabled(true);
    // Leaves the touch to the buttons and lists beneath as well.
    area->setSwallowsTouches(false);
    // A plain pointer, since the area is a child of the view and a shared one would tie the two
    // into a cycle.
    area->ended = [view = view.get()](Vec2 at) {
        if (isTouchInside(view->ui->m_boxSprite, at.x, at.y)) view->boxDetail();
    };
    view->addChild(area, 1);
    ui.m_progress->setScaleX(0);
    // Asked for early, because boxDetail reads the contents from the cache.
    askForDayBox();
    return view;
}

void DailyTaskView::onEnter() {
    CCSafeNotificationCenter::observe(this, {MSG_OPEN_DAILY_TASK, MSG_GET_REWARD_BACK}, [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_BOX_REWARD_BACK, [this](const Value& box) { getRewardBack(box); });
    // A refused box closes again.
    CCSafeNotificationCenter::observe(this, MSG_RecommendClick, [this] { resetBoxReward(); });
    // If the tasks came during an earlier stay, the page is brought up to date on entering again.
    if (isFilled_) refreshView();
}

// Sorts the tasks into the recommended one and the list, then redraws everything that depends on
// them. Runs for each answer from the server, so it builds the list from nothing every time.
void DailyTaskView::refreshView() {
    isFilled_ = true;
    listed_.clear();
    DailyTaskPtr recommended;
    for (const DailyTaskPtr& task : dailyTasks().getCurTasks()) {
        if (task->state == DailyTaskInfo::Claimed) continue;
        if (task->isRecommended()) recommended = task;
        else listed_.push_back(task);
    }
    // Tasks ready to be claimed come first, and both groups keep their order: with B and D
    // complete, A B C D becomes B D A C.
    std::stable_partition(listed_.begin(), listed_.end(),
                          [](const DailyTaskPtr& task) { return task->state == DailyTaskInfo::Complete; });

    // The layout has two lists, one that leaves room for the recommended task and one that
    // doesn't; just one of them is shown and filled.
    ui->m_recommendNode->setVisible(recommended != nullptr);
    ui->m_List_00Node->setVisible(recommended != nullptr);
    ui->m_List_01Node->setVisible(!recommended);
    if (recommended && recommended_) recommended_->refreshCell(recommended);
    ui->updateTableViewDataSource<DailyTaskCell>(recommended ? ui->m_List_00TableView : ui->m_List_01TableView,
                                                 listed_);
    constexpr float kTitle = 22;
    const Rect list = (recommended ? ui->m_List_00Node : ui->m_List_01Node)->getBoundingBox();
    // The title sits 22 above the upper edge of the list in use: a list at 100 that is 600 high
    // puts it at 722.
    ui->m_tileLabel1->setPositionY(list.y + list.height + kTitle);
    ui->m_tileLabel1->setString(getLang(recommended ? "167544" : "167547"));

    resetBoxReward();
    ui->m_noneLabel->setString(isFinished() ? getLang("167551") : "");
    ui->m_boxSprite->setGray(isFinished());
    ui->m_award_00Button->setEnabled(!isFinished());
    ui->m_pNumLabel->setString(dailyTasks().allianceTaskNum);
    askForDayBox();
}

void DailyTaskView::askForDayBox() {
    if (const std::string box = dailyTasks().getTodayBoxRewardId(); !box.empty())
        GlobalData::checkAndRequestRewardData(box);
}

// Reads the boxes' thresholds and derives from the day's points which are open, which comes next
// and how far the bar is filled. With thresholds 20, 40, 60 and 80 and 50 points, two boxes give
// 243, and half of the third part adds 60.75. That is 303.75 of 486, a share of 0.625.
void DailyTaskView::resetBoxReward() {
    constexpr const char* kRows[kBoxes] = {"170510", "170511", "170512", "170513"};
    const Dictionary rows = getGroupByKey("daily_task_reward");
    if (rows.empty()) return;
    const int count = dailyTasks().allianceTaskNum;
    // Each box has an equal part of the bar, 121.5, however far apart the thresholds are.
    constexpr float kBar = 486, kPart = kBar / kBoxes;
    float filled = 1;
    int before = 0;
    bool isNext = true;
    activeIndex_ = 1;
    for (int i = 0; i < kBoxes; ++i) {
        PointBox& box = boxes_[i];
        const Dictionary row = rows.dictionary(kRows[i]);
        box.points = row.integer("point");
        box.rewardId = DailyTaskController::getRewardBylevel(row.text("reward"));
        const bool isReached = count >= box.points;
        // m_boxOpenIndex is compared with the box's points, not with its number.
        const bool isClaimed = isReached && dailyTasks().m_boxOpenIndex >= box.points;
        // i counts from 0 and boxes from 1, so the box after this one is i + 2. After the fourth
        // that gives 5, meaning none is left.
        if (isClaimed) activeIndex_ = i + 2;
        // Boxes open one after another: only the next one shines.
        box.closed->setGray(activeIndex_ != i + 1 || !isReached);
        box.setOpen(isClaimed);
        box.label->setString(box.points);
        // A reached box fills its whole part. The first one not reached adds a fraction of its
        // own, and the exchange keeps those behind it from adding more.
        if (isReached) filled = kPart * static_cast<float>(i + 1);
        else if (std::exchange(isNext, false))
            filled += kPart * static_cast<float>(std::max(0, count - before)) /
                      static_cast<float>(std::max(1, box.points - before));
        before = box.points;
        if (!box.rewardId.empty()) GlobalData::checkAndRequestRewardData(box.rewardId);
    }
    const float share = std::min(1.0F, filled / kBar);
    ui->m_progress->setScaleX(share);
    // The number moves along with the bar's end: a share of 0.625 puts it at 331.25 - 15 = 316.25.
    ui->m_pNumLabel->setPositionX(share * 530 - 15);
}

// Claims the box if it is the next one and its points are reached; any other tap shows what is
// inside, provided the contents are cached.
void DailyTaskView::clickIndex(int index) {
    const PointBox& box = boxes_[index - 1];
    if (index == activeIndex_ && box.isReached()) {
        // Opened before the server answers; resetBoxReward closes it again if the claim is
        // refused.
        box.setOpen(true);
        return dailyTasks().getBoxReward(index);
    }
    const Array inside = GlobalData::getCachedRewardData(box.rewardId);
    if (!inside.empty()) openDialog("RewardShowView", {inside, getLang("102139")});
}

void DailyTaskView::getRewardBack(const Value& box) {
    // Must come before the box is opened below, as the refresh sets all four boxes from the
    // controller's record and could close it again.
    refreshView();
    // The message's value is used as an index, so numbers outside 1 to 4 are ignored.
    if (const int index = box.integer(); index >= 1 && index <= kBoxes) boxes_[index - 1].setOpen(true);
    if (!box && isFinished()) openDialog("LuaNpcTalkView", {Array{getLang("167551")}});
}

// Claims what is still waiting before the day's box: with box 3 next and 4 also reached, it asks
// for 3, 4 and then the day's box. With activeIndex_ at 5 the loop doesn't run.
void DailyTaskView::claimDayBox() {
    // The server hands the boxes out in their order, and this one at last.
    for (int i = activeIndex_; i <= kBoxes && boxes_[i - 1].isReached(); ++i) dailyTasks().getBoxReward(i);
    dailyTasks().getBoxReward();
}

void DailyTaskView::boxDetail() {
    if (!isFilled_) return;
    const auto popup = QuestRewardInfoView::create(GlobalData::getCachedRewardData(dailyTasks().getTodayBoxRewardId()));
    if (!popup) return;
    // Three cases: everything is claimed, the day's box can be claimed now, or a number of tasks
    // is still left. Only the second gets a callback; it is tied to the page because the popup
    // isn't the page's child.
    if (isFinished()) popup->setCallback({}, getLang("confirm"), getLang("167551"));
    else if (listed_.empty())
        popup->setCallback(tied(this, [this] { claimDayBox(); }), getLang("107516"), getLang("133251"));
    else popup->setCallback({}, getLang("confirm"), getLang("2000291", static_cast<int>(listed_.size())));
    PopupViewController::addPopupView(popup);
}
