// The newcomers' carnival: the tasks of each day, and the chest with its final reward.
#include <array>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NewUserQuestView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/newuserquest/NewUserQuestCell.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

// Screen of eight days, numbered from 0, on two pages of four tabs. A tab's day is its index plus
// page_ times kTabs, so tab 1 on page 1 is day 5. Turning the page changes only the tabs, while
// choosing a tab changes day_ and then the list. create must fill tabs_ and the days before
// onEnter draws them.
class NewUserQuestView : public PopupBaseView {
public:
    static std::shared_ptr<NewUserQuestView> create();

    void onEnter() override;

    void onBtnClick1() { choose(0); }
    void onBtnClick2() { choose(1); }
    void onBtnClick3() { choose(2); }
    void onBtnClick4() { choose(3); }
    void onLeftClick() { turnPage(); }
    void onRightClick() { turnPage(); }
    void onLockedClick() { LuaController::flyHint(getLang("601158")); }
    void onBoxClick();

    std::shared_ptr<NewUserQuestView_ui> ui;

private:
    static constexpr int kTabs = 4;
    struct Tab {
        Button* button;
        Node* locked;
        Label* lockedLabel;
        Node* badge;
        Label* count;
    };

    void choose(int tab);
    void turnPage();
    void refreshTabs();
    void markChosen();
    /// How many of a tab's rewards wait.
    void refreshBadge(int tab);
    void refreshList(bool stays);

    std::array<Tab, kTabs> tabs_;
    // The day whose tab is marked; it can lie on the page that isn't shown.
    int day_ = 0;
    /// The day whose tasks are shown: a day without any leaves the former list.
    int listed_ = 0;
    // 0 for days 0 to 3, 1 for days 4 to 7.
    int page_ = 0;
};

namespace {

const ScreenRows screens{{"NewUserQuestView", creates<&NewUserQuestView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<NewUserQuestView> NewUserQuestView::create() {
    auto view = std::make_shared<NewUserQuestView>();
    if (!NewUserQuestView_ui::create(*view)) return nullptr;
    const auto& ui = *view->ui;
    view->setTitleName(getLang("601150"));
    if (const auto chest = createSkeleton("Spine/Imperial/Carnival_Chest.json", "Imperial/Imperial_32.atlas")) {
        ui.m_boxNode->addChild(chest);
        ui.m_chest->setVisible(false);
    }
    ui.m_label->setString(getLang("601159"));
    ui.m_label1->setString(getLang("601160"));
    view->tabs_ = {{{ui.m_btn1, ui.m_btnScale1, ui.m_btnLabel1, ui.m_tipIcon1, ui.m_tipLabel1},
                    {ui.m_btn2, ui.m_btnScale2, ui.m_btnLabel2, ui.m_tipIcon2, ui.m_tipLabel2},
                    {ui.m_btn3, ui.m_btnScale3, ui.m_btnLabel3, ui.m_tipIcon3, ui.m_tipLabel3},
                    {ui.m_btn4, ui.m_btnScale4, ui.m_btnLabel4, ui.m_tipIcon4, ui.m_tipLabel4}}};
    // Caps the controller's own regDay as well: a server day of 9 becomes 7. Without the cap the
    // page would be 9 / 4 = 2, and refreshTabs would read past the end of its eight titles.
    view->day_ = view->listed_ = carnival().regDay = std::min(carnival().regDay, NewUserQuestController::kLastDay);
    view->page_ = view->day_ / kTabs;
    return view;
}

void NewUserQuestView::onEnter() {
    refreshTabs();
    refreshList(true);
    CCSafeNotificationCenter::observe(this, MSG_NewQuestRefreshDay, [this](const Value& day) {
        // A day on the other page gives a tab out of range, such as 5 for day 5 on page 0, and is
        // skipped; refreshTabs counts that badge again when the page turns.
        if (const int tab = day.integer() - page_ * kTabs; tab >= 0 && tab < kTabs) refreshBadge(tab);
        // Claimed tasks sort to the end of their day, so the rows are read again whichever page is
        // up.
        refreshList(true);
    });
}

void NewUserQuestView::choose(int tab) {
    day_ = tab + page_ * kTabs;
    markChosen();
    refreshList(false);
}

void NewUserQuestView::turnPage() {
    // With just two pages both arrows do the same: 0 becomes 1 and 1 becomes 0.
    page_ = 1 - page_;
    refreshTabs();
}

void NewUserQuestView::refreshTabs() {
    constexpr const char* kTitles[] = {"601142", "601143", "601144", "601145", "601146", "601147", "601148", "601149"};
    for (int i = 0; i < kTabs; ++i) {
        const Tab& tab = tabs_[i];
        const int day = i + page_ * kTabs;
        // Days up to and including regDay are open: with regDay 2, tabs 0 to 2 of the first page
        // show their buttons and tab 3 its lock.
        const bool isLocked = day > carnival().regDay;
        const std::string title = getLang(kTitles[day]);
        tab.button->setVisible(!isLocked);
        CCCommonUtilsForLua::setButtonTitle(tab.button, title);
        tab.locked->setVisible(isLocked);
        tab.lockedLabel->setString(title);
        refreshBadge(i);
    }
    markChosen();
}

void NewUserQuestView::markChosen() {
    // The chosen day's button is disabled, so it can't be pressed again. On the other page no tab
    // matches day_, and all four are enabled.
    for (int i = 0; i < kTabs; ++i) tabs_[i].button->setEnabled(i + page_ * kTabs != day_);
}

void NewUserQuestView::refreshBadge(int tab) {
    // A locked day counts as 0 even if some of its tasks are complete, so its badge stays hidden.
    const int day = tab + page_ * kTabs, waiting = day > carnival().regDay ? 0 : carnival().getRewardQuestCount(day);
    tabs_[tab].badge->setVisible(waiting > 0);
    tabs_[tab].count->setString(waiting);
}

void NewUserQuestView::refreshList(bool stays) {
    // If the chosen day has no tasks, listed_ keeps the former day and the table is updated
    // instead of set: choosing an empty day 4 after day 3 marks day 4 but still lists day 3.
    if (carnival().getTasksOfDay(day_).empty()) stays = true;
    else listed_ = day_;
    // getTasksOfDay returns a newly sorted copy, which this reference keeps alive to the end of
    // the method.
    const auto& tasks = carnival().getTasksOfDay(listed_);
    if (stays) ui->updateTableViewDataSource<NewUserQuestCell>(ui->m_pTableView15, tasks);
    else ui->setTableViewDataSource<NewUserQuestCell>(ui->m_pTableView15, tasks);
}

void NewUserQuestView::onBoxClick() {
    openDialog("NewUserQuestRewardView");
    postEventLog("NewPlayerCarnivalOpenEndRewardView", {{"day", carnival().regDay}});
}
