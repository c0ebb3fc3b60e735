// What a player finds who was called back: his own code, a reward for each day that he comes, and tasks on three pages.
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewRecallUnActivityCell_ui.h"
#include "NewRecallUnActivityIcon_ui.h"
#include "NewRecallUnActivityView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activity/NewRecall/NewRecallController.h"
#include "game/activity/NewRecall/NewRecallNotifications.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/DayEnd.h"
#include "host/ImperialScene.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/YesNoDialog.h"

namespace {

// One line of the daily rewards. isTaken speaks of today's reward and has the same value in each
// row, so it means something only together with isToday.
struct DayRow {
    int day = 0;
    bool isToday = false;
    bool isTaken = false;
    std::vector<RewardEntry> rewards;
};
struct TaskRow {
    double order = 0;
    std::string text;
    bool isDone = false;
    std::vector<RewardEntry> rewards;
};

class NewRecallUnActivityIcon : public TableViewCell {
public:
    void refreshCell(const RewardEntry& item) {
        constexpr float kIcon = 58;
        LibaoCommonFunc::createItemInfoShow(
            item, {.iconNode = ui->m_iconNode, .iconSize = kIcon, .numLabel = ui->m_numLabel});
        setItemTip(*ui->m_contentNode, tipOf(item));
    }
    /// Equipment has none.
    static std::optional<ItemTip> tipOf(const RewardEntry& item) {
        if (item.type == R_EQUIP) return std::nullopt;
        // The tip of the goods is the starting point. For what isn't an item, and for resources,
        // name and text are replaced by the entry's own, such as "WoodX500".
        ItemTip tip = goodsTip(item.id);
        if (!item.isItem() || item.isResource()) {
            tip.name = LibaoCommonFunc::nameOf(item);
            tip.text = tip.name + "X" + item.count.text();
        }
        // About 14.1, the diagonal of a square with sides of 10.
        tip.reach = std::sqrt(200.0f);
        return tip;
    }
    std::shared_ptr<NewRecallUnActivityIcon_ui> ui;
};

class NewRecallUnActivityCell : public TableViewCell {
public:
    void refreshCell(const DayRow& row) {
        ui->m_desLabel->setString(getLang("106036", row.day));
        ui->m_showLabel->setVisible(false);
        // Tick and button exclude each other, and other days show neither. With day 3 as today and
        // its reward not taken, row 3 has the button and rows 1, 2 and 4 have nothing.
        ui->m_yesSprite->setVisible(row.isToday && row.isTaken);
        ui->m_getButton->setVisible(row.isToday && !row.isTaken);
        ui->setTableViewDataSource<NewRecallUnActivityIcon>(ui->m_iconListTableView, row.rewards);
    }
    void onGetButtonClick() const { newRecall().getDailyReward(); }

    std::shared_ptr<NewRecallUnActivityCell_ui> ui;
};

// Uses the layout of the daily rewards for a task. Its refreshCell takes another row type and
// hides the inherited one, so the widgets that only the days need are settled once in create.
class NewRecallUnActivityTaskCell : public NewRecallUnActivityCell {
public:
    static std::shared_ptr<NewRecallUnActivityTaskCell> create() {
        auto cell = std::make_shared<NewRecallUnActivityTaskCell>();
        if (!NewRecallUnActivityCell_ui::create(*cell)) return nullptr;
        // refreshCell doesn't touch the button, so it stays hidden for the life of the cell.
        cell->ui->m_getButton->setVisible(false);
        cell->ui->m_showLabel->setString(getLang("115306"));
        return cell;
    }
    void refreshCell(const TaskRow& row) {
        ui->m_desLabel->setString(row.text);
        ui->m_yesSprite->setVisible(row.isDone);
        ui->m_showLabel->setVisible(!row.isDone);
        ui->setTableViewDataSource<NewRecallUnActivityIcon>(ui->m_iconListTableView, row.rewards);
    }
};

// Ids and counts are paired by their place. Three ids with two counts give two rewards, and a pair
// with an empty half is left out.
std::vector<RewardEntry> rewardsOfTask(const Dictionary& task) {
    const auto ids = CCCommonUtilsForLua::splitString(task.text("item"), ";"),
               counts = CCCommonUtilsForLua::splitString(task.text("num"), ";");
    std::vector<RewardEntry> rewards;
    for (std::size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) {
        if (!ids[i].empty() && !counts[i].empty()) rewards.emplace_back(R_GOODS, ids[i], Value(tonumber(counts[i])));
    }
    return rewards;
}

}  // namespace

class NewRecallUnActivityView : public PopupBaseView {
public:
    static std::shared_ptr<NewRecallUnActivityView> create();

    void onEnter() override;

    void onTag1ButtonClick() { changeBtn(Tab::Rewards); }
    void onTag2ButtonClick() { changeBtn(Tab::Tasks); }
    void onInfoTag1Button() { changeListBtn(0); }
    void onInfoTag2Button() { changeListBtn(1); }
    void onInfoTag3Button() { changeListBtn(2); }
    void onHelpButtonClick() { YesNoDialog::show(getLang("175443")); }

    std::shared_ptr<NewRecallUnActivityView_ui> ui;

private:
    enum class Tab { Rewards, Tasks };
    static constexpr int kPages = 3;
    // The order is that of the page numbers, counted from 0, and must match the pages that the
    // three click methods pass on.
    std::array<Button*, kPages> pageButtons() const {
        return {ui->m_infoTag1Button, ui->m_infoTag2Button, ui->m_infoTag3Button};
    }

    void tick();
    void changeBtn(Tab tab);
    void changeListBtn(int page);
    void buildPages();
    void showDays(const NewRecallController::Info& info);
    void showTaken(const NewRecallController::Info& info);

    /// What was asked on entering leads to the rewards; a new day only changes their rows.
    bool isEntering_ = false;
    /// The player's own recall code; empty before it has arrived.
    std::string code_;
    // Filled once by buildPages; configured page 1 lies at place 0.
    std::array<std::vector<TaskRow>, kPages> pages_;
    /// The task page that is shown; none at first.
    int page_ = -1;
};

namespace {

const ScreenRows screens{{"NewRecallUnActivityView", creates<&NewRecallUnActivityView::create>, {}, Shown::Dialog}};

}  // namespace

std::shared_ptr<NewRecallUnActivityView> NewRecallUnActivityView::create() {
    constexpr const char* kPageNames = "99037";
    auto view = std::make_shared<NewRecallUnActivityView>();
    if (!NewRecallUnActivityView_ui::create(*view)) return nullptr;
    const auto& ui = *view->ui;
    ui.m_idLabel->setString(getLang("9401326") + ":");
    const auto names = CCCommonUtilsForLua::splitString(fieldOf(kPageNames, "k1"), "|");
    // Names beyond the third are dropped; with fewer names the other buttons keep the title they
    // have.
    for (std::size_t i = 0; i < std::min<std::size_t>(names.size(), kPages); ++i) {
        if (!names[i].empty()) CCCommonUtilsForLua::setButtonTitle(view->pageButtons()[i], getLang(names[i]));
    }
    // The code is there to be copied.
    ui.m_codeBox->returned = [view = view.get()] { view->ui->m_codeBox->setText(view->code_); };
    // The rewards come first; the tasks show only after changeBtn has opened them.
    ui.m_taskNode->setVisible(false);
    return view;
}

void NewRecallUnActivityView::onEnter() {
    constexpr int kGate = 9990012;
    // The city moves to the gate only if its scene exists at the moment; the screen opens either
    // way.
    if (const auto city = host::ImperialScene::getInstance()) city.onMoveToSpeBuildAndPlay(kGate);
    CCSafeNotificationCenter::observe(this, kNewRecallInfo, [this] {
        if (const auto* info = newRecall().getInfo()) {
            // The first reply after entering finds the flag set and clears it. Later replies find
            // it cleared and leave the tab that the player has chosen.
            if (std::exchange(isEntering_, false)) changeBtn(Tab::Rewards);
            showDays(*info);
        }
    });
    CCSafeNotificationCenter::observe(this, kNewRecallReward, [this] {
        if (const auto* info = newRecall().getInfo()) showTaken(*info);
    });
    // Set before the request, so that even an immediate reply finds it.
    isEntering_ = true;
    newRecall().getDataInfo();
    // The tasks bring no notification; changeBtn looks for them when the player wants their tab.
    if (newRecall().isUnActivity()) newRecall().getDailyTask();
    followDay(this, [] { newRecall().getDataInfo(); });
    tick();
    scheduleInScene([this](float) { tick(); }, 1);
}

void NewRecallUnActivityView::tick() {
    if (const std::string left = newRecall().getLeftTime(); !left.empty()) ui->m_timeLabel->setString(left);
}

void NewRecallUnActivityView::changeBtn(Tab tab) {
    const bool isTasks = tab == Tab::Tasks;
    // Until the tasks have arrived the press has no effect, and the rewards stay open. buildPages
    // relies on this test, since it reads the tasks without one.
    if (isTasks && !newRecall().getTaskInfo()) return;
    // The button of the open tab is off and the other one on, so the pair also shows where the
    // player is.
    ui->m_tag1Button->setEnabled(isTasks);
    ui->m_tag2Button->setEnabled(!isTasks);
    ui->m_awardNode->setVisible(!isTasks);
    ui->m_taskNode->setVisible(isTasks);
    // Only the first visit picks a page; later ones return to the page that was left.
    if (isTasks && page_ < 0) changeListBtn(0);
}

void NewRecallUnActivityView::changeListBtn(int page) {
    if (page == page_) return;
    // A negative page_ also means that the pages aren't built, so this has to come before page_ is
    // set. buildPages appends, and a second run would double the rows.
    if (page_ < 0) buildPages();
    page_ = page;
    for (int i = 0; i < kPages; ++i) pageButtons()[i]->setEnabled(i != page);
    ui->setTableViewDataSource<NewRecallUnActivityTaskCell>(ui->m_tListTableView, pages_[page]);
}

// Joins the server's tasks with their configured rows. What is done is copied here, so the pages
// keep the state of their first opening.
void NewRecallUnActivityView::buildPages() {
    const Dictionary known = getGroupByKey("new_recall_quest");
    for (const NewRecallController::Task& task : *newRecall().getTaskInfo()) {
        const Dictionary row = known.dictionary(task.taskId);
        const int page = row.integer("page", 1);
        // Tasks without a configured row, or with a page outside 1 to 3, are skipped; the index
        // below needs this range. A row that names no page goes to page 1.
        if (row.empty() || page < 1 || page > kPages) continue;
        const std::string count = row.text("quest_num");
        pages_[page - 1].push_back({row.number("order"),
                                    count.empty() ? getLang(row.text("dialog")) : getLang(row.text("dialog"), count),
                                    task.isDone, rewardsOfTask(row)});
    }
    for (auto& tasks : pages_) {
        // Tasks with equal order keep the sequence in which the server sent them.
        std::stable_sort(tasks.begin(), tasks.end(),
                         [](const TaskRow& a, const TaskRow& b) { return a.order < b.order; });
    }
}

void NewRecallUnActivityView::showDays(const NewRecallController::Info& info) {
    // Kept apart from the box, whose text the player can change; the box is set back to this value
    // when editing returns.
    code_ = info.code;
    ui->m_codeBox->setText(code_);
    std::vector<DayRow> days;
    for (const Array& rewards : info.loginRewardArr) {
        // The day follows from how many rows exist already: the third list of rewards becomes day
        // 3.
        const int day = static_cast<int>(days.size()) + 1;
        days.push_back({day, day == info.curDay, info.todayGet, readRewards(rewards)});
    }
    ui->updateTableViewDataSource<NewRecallUnActivityCell>(ui->m_aListTableView, days);
}

void NewRecallUnActivityView::showTaken(const NewRecallController::Info& info) {
    // The controller has marked the reward as taken before telling, so drawing the rows anew turns
    // today's button into a tick.
    showDays(info);
    // Day 3 gives index 2. Day 0 gives -1, which becomes a huge unsigned number, so the single
    // comparison below rejects it as well as a day past the end.
    const auto today = static_cast<std::size_t>(info.curDay - 1);
    if (today < info.loginRewardArr.size()) PortActController::flyReward(info.loginRewardArr[today], true);
}
