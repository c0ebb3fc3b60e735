// The anniversary feast: its weeks, a tab each, with the boxes that a week's points open and the tasks that bring them.
#include <algorithm>
#include <array>

#include "ActivityThreeYearCell_ui.h"
#include "ActivityThreeYearLabelCell_ui.h"
#include "ActivityThreeYearView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Action.h"
#include "engine/Sprite.h"
#include "game/anniversary3/anniversary3cmd.h"
#include "game/anniversary3/anniversary3help.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"
#include "host/ZKHyperlinkText.h"

namespace {

// The wide row that heads a task: picture, name and description. It has no button and keeps no
// data, since show() writes all it needs into the layout.
class MainRow : public Node {
public:
    static std::shared_ptr<MainRow> create() {
        auto row = std::make_shared<MainRow>();
        // A layout that fails to load gives nullptr, which Anniversary3Task::create passes on, so
        // no half-built cell gets into the table.
        return ActivityThreeYearCell_ui::create(*row) ? row : nullptr;
    }

    void show(const FeastRow& task) {
        constexpr float kPicture = 160, kWidth = 440;
        const std::string icon = task.xml.text("icon");
        // The cell is used again for other tasks, so the picture and the text of the one before go
        // first; without this they would pile up.
        ui->m_picNode->removeAllChildren();
        // A task with no icon in its configuration falls back to a flag picture; otherwise the
        // name gets ".png" added, so the configuration holds it without the ending.
        addPicture(*ui->m_picNode, CCLoadSprite::createSprite(icon.empty() ? "Allance_flay.png" : icon + ".png"),
                   kPicture);
        ui->m_nameLabel->setString(getLang(task.xml.text("name")));
        ui->m_desLabel->removeAllChildren();
        const NodePtr text = ZKHyperlinkText::create(getLang(task.xml.text("desc")), kWidth);
        if (!text) return;
        // Anchored at its top left corner, the text grows downwards from m_desLabel, however many
        // lines it wraps to within kWidth.
        text->setAnchorPoint(0, 1);
        ui->m_desLabel->addChild(text);
    }

    std::shared_ptr<ActivityThreeYearCell_ui> ui;
};

/// A row together with what its week and the feast say about it.
struct ShownRow {
    FeastRow task;
    bool isOpen = false;
    bool isCakeTaken = false;
};

// The narrow row of one step: its text, its count and a button. The button either asks the server
// for the cake or leads to the place where the step is done.
class StepRow : public Node {
public:
    static std::shared_ptr<StepRow> create() {
        auto row = std::make_shared<StepRow>();
        return ActivityThreeYearLabelCell_ui::create(*row) ? row : nullptr;
    }

    void show(const ShownRow& row) {
        // Kept because the click comes later and brings no row with it; onGoButtonClick reads what
        // was shown last.
        step_ = row.task;
        const bool isTaken = step_.isCake() && row.isCakeTaken, isDone = step_.score >= step_.target;
        ui->m_desLabel1->setString(getLang(step_.xml.text("desc")));
        ui->m_desLabel2->setString(CC_ITOA(step_.score) + "/" + CC_ITOA(step_.target));
        // A cake step has two titles of its own, for taken and not yet taken; other steps name
        // theirs in the configuration as button_dlg.
        CCCommonUtilsForLua::setButtonTitle(ui->m_goButton, getLang(isTaken          ? "164236"
                                                                    : step_.isCake() ? "164234"
                                                                                     : step_.xml.text("button_dlg")));
        // Three things close the button: a week that isn't the current one, a cake already taken
        // and a full count. With 3/5 in the current week it can be pressed, with 5/5 it can't.
        ui->m_goButton->setEnabled(row.isOpen && !isTaken && !isDone);
    }

    void onGoButtonClick() const {
        const Dictionary step = step_.xml;
        if (step_.isCake()) {
            std::make_shared<Anniversary3CakeCmd>(step.integer("param"))->send();
            // Closed at once, so that a second tap can't send the command again before the answer;
            // kFeastCake then redraws the rows.
            ui->m_goButton->setEnabled(false);
            return;
        }
        // Taken before the jump, since jumpTo may put another popup on top, and the current one
        // would then be the wrong one to remove.
        const NodePtr feast = PopupViewController::getCurrentPopupView();
        Anniversary3help::jumpTo(step["gotype"], step["go"]);
        PopupViewController::removePopupView(feast.get());
    }

    std::shared_ptr<ActivityThreeYearLabelCell_ui> ui;

private:
    FeastRow step_;
};

/// Shows either kind of row, as a used cell may get the other one.
class Anniversary3Task : public TableViewCell {
public:
    static std::shared_ptr<Anniversary3Task> create() {
        auto cell = std::make_shared<Anniversary3Task>();
        const auto main = MainRow::create();
        const auto step = StepRow::create();
        if (!main || !step) return nullptr;
        cell->addChild(main);
        cell->addChild(step);
        // Plain pointers to the two children: they hold only as long as both rows stay attached to
        // the cell.
        cell->main_ = main.get();
        cell->step_ = step.get();
        return cell;
    }

    // Heights differ by kind, 190 for a main row and 70 for a step, so this has to test isMain
    // just as refreshCell does.
    static Size sizeOf(const ShownRow& row) { return {640, row.task.isMain ? 190.0F : 70.0F}; }
    void refreshCell(const ShownRow& row) {
        main_->setVisible(row.task.isMain);
        step_->setVisible(!row.task.isMain);
        if (row.task.isMain) main_->show(row.task);
        else step_->show(row);
    }

private:
    MainRow* main_ = nullptr;
    StepRow* step_ = nullptr;
};

// The screen itself. It asks for the feast when created and draws tabs and boxes without data
// until the answer comes. After that cmdData_ is the one source for drawing, and the box and cake
// answers change it in place instead of asking for the whole feast again.
class Anniversary3view : public PopupBaseView {
public:
    static std::shared_ptr<Anniversary3view> create();

    void onEnter() override;
    /// The tabs are pressed by a tap, not by any release on them.
    bool onTouchBegan(float x, float y) override;
    void onTap(float, float) override { clickWeek(pressedWeek_); }
    void m_boxButton1Click() { clickIndex(0); }
    void m_boxButton2Click() { clickIndex(1); }
    void m_boxButton3Click() { clickIndex(2); }
    void m_boxButton4Click() { clickIndex(3); }
    void m_boxButton5Click() { clickIndex(4); }
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45271"); }

    std::shared_ptr<ActivityThreeYearView_ui> ui;

private:
    std::array<Button*, Anniversary3help::kWeeks> tabs() const {
        return {ui->m_week1, ui->m_week2, ui->m_week3, ui->m_week4};
    }
    int weeks() const { return cmdData_ ? static_cast<int>(cmdData_->weeks.size()) : 0; }
    // Needs cmdData_ and a curSel_ from 1 to weeks(); callers check for the data first.
    const FeastWeek& week() const { return cmdData_->weeks[curSel_ - 1]; }
    /// Whether the chosen week is the current one, whose tasks and boxes can still be done.
    bool isCurrent() const { return cmdData_ && curSel_ == weeks(); }

    void refreshFromData(const Dictionary& reply);
    void clickWeek(int week);
    void clickIndex(std::size_t box);
    void refreshUI(int week);
    void refreshTabs();
    void refreshTasks();
    void refreshBoxes();

    // Counted from 1, like the tabs and idxToXmlID, so week() takes one off.
    int curSel_ = 1;
    // The tab under the finger when the touch began, carried from onTouchBegan to onTap.
    int pressedWeek_ = 0;
    // Empty until an answer with at least one open week arrives.
    std::optional<FeastModel> cmdData_;
};

/// Another week was chosen: the tabs follow.
constexpr Notification kWeekChosen{"Anniversary3cell_change"};

const ScreenRows screens{{"Anniversary3view", creates<&Anniversary3view::create>, {}, Shown::Full}};

std::shared_ptr<Anniversary3view> Anniversary3view::create() {
    for (const char* pack : {"ActivityIcon", "ItemIcon"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<Anniversary3view>();
    if (!ActivityThreeYearView_ui::create(*view)) return nullptr;
    // The buttons take no touches themselves, so the touch reaches the view, where onTouchBegan
    // finds the tab by its area.
    for (Button* tab : view->tabs()) tab->setTouchEnabled(false);
    view->refreshTabs();
    // Tabs and boxes can be drawn without data. The tasks can't, because refreshTasks calls
    // week(), so they wait for the answer.
    view->refreshBoxes();
    std::make_shared<Anniversary3Cmd>()->send({.sign = view->ui->m_particleNode11, .covers = true});
    return view;
}

void Anniversary3view::onEnter() {
    setTitleName(getLang("152565"));
    CCSafeNotificationCenter::observe(this, kFeastData,
                                      [this](const Value& reply) { refreshFromData(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kWeekChosen, [this] { refreshTabs(); });
    CCSafeNotificationCenter::observe(this, kFeastBox, [this](const Value& reply) {
        // The server counts boxes from 1. An index of 0 becomes -1 and, as an unsigned number, a
        // huge one, so the size check below refuses it too.
        const auto box = static_cast<std::size_t>(reply.dictionary().integer("box_index") - 1);
        if (reply.dictionary().integer("success") != 1 || !cmdData_ || box >= cmdData_->weeks.back().boxes.size())
            return;
        // Goes to the last week and not to the chosen one: boxes are claimed there, and the player
        // may have changed tabs before the answer came.
        cmdData_->weeks.back().boxes[box].isTaken = true;
        refreshBoxes();
    });
    CCSafeNotificationCenter::observe(this, kFeastCake, [this] {
        if (!cmdData_) return;
        cmdData_->isCakeTaken = true;
        for (FeastRow& row : cmdData_->weeks.back().rows) {
            // Counts the step up here, capped at its target: 0/1 becomes 1/1, and a repeated
            // answer leaves it at 1/1.
            if (row.isCake()) row.score = std::min(row.score + 1, row.target);
        }
        refreshTasks();
    });
}

void Anniversary3view::refreshFromData(const Dictionary& reply) {
    auto model = Anniversary3help::cmdDataToLua(reply);
    // With no open week the old data and the drawing stay as they are; a model that passes has a
    // last week to choose.
    if (!model) return;
    cmdData_ = std::move(model);
    refreshUI(weeks());
}

bool Anniversary3view::onTouchBegan(float x, float y) {
    const auto tabs = this->tabs();
    const auto tab = std::ranges::find_if(tabs, [&](const Button* each) { return each->isPointInside({x, y}); });
    // When no tab is hit this gives one more than the number of tabs, but then false is returned
    // as well.
    pressedWeek_ = static_cast<int>(tab - tabs.begin()) + 1;
    return tab != tabs.end();
}

void Anniversary3view::clickWeek(int week) {
    if (!cmdData_ || week == curSel_) return;
    // Weeks that haven't opened have a tab but no entry in the model, so they get a hint; going on
    // would make week() read past the end.
    if (week > weeks()) return CCCommonUtilsForLua::flyHint(getLang("164560"));
    refreshUI(week);
}

void Anniversary3view::refreshUI(int week) {
    const bool isOther = week != curSel_;
    // Set before the notification, because refreshTabs compares the tabs with it, and before the
    // redraws below, which go through week().
    curSel_ = week;
    CCSafeNotificationCenter::postNotification(kWeekChosen);
    // A redraw of the same week leaves the scroll position alone.
    if (isOther) ui->m_listNode->setContentOffset(ui->m_listNode->minContainerOffset());
    refreshTasks();
    refreshBoxes();
}

void Anniversary3view::refreshTabs() {
    int each = 0;
    for (Button* tab : tabs()) {
        ++each;
        std::string title = getLang(Anniversary3help::findXmlItem(Anniversary3help::idxToXmlID(each), "name"));
        // With two weeks open, tab 1 gets the line for a past week, tab 2 its bare name, and tabs
        // 3 and 4 the line for weeks still to come. Before the data all four show bare names.
        if (cmdData_ && each > weeks()) title += "\n" + getLang("115359");
        else if (cmdData_ && each < weeks()) title += "\n" + getLang("108805");
        CCCommonUtilsForLua::setButtonTitle(tab, title);
        tab->setEnabled(each != curSel_);
    }
}

void Anniversary3view::refreshTasks() {
    std::vector<ShownRow> rows;
    // The rows get copies along with the state of week and feast, so a cell can draw itself
    // without reaching back to the view.
    for (const FeastRow& task : week().rows) rows.push_back({task, isCurrent(), cmdData_->isCakeTaken});
    ui->updateTableViewDataSource<Anniversary3Task>(ui->m_listNode, std::move(rows));
}

void Anniversary3view::refreshBoxes() {
    constexpr float kSeconds = 0.5f;
    struct Place {
        Node *closed, *opened;
        Label* points;
        Button* button;
    };
    const Place places[] = {{ui->m_boxSprite1, ui->m_boxOpenSprite1, ui->m_pLabelTTF38, ui->m_boxButton1},
                            {ui->m_boxSprite2, ui->m_boxOpenSprite2, ui->m_pLabelTTF39, ui->m_boxButton2},
                            {ui->m_boxSprite3, ui->m_boxOpenSprite3, ui->m_pLabelTTF40, ui->m_boxButton3},
                            {ui->m_boxSprite4, ui->m_boxOpenSprite4, ui->m_pLabelTTF41, ui->m_boxButton4},
                            {ui->m_boxSprite5, ui->m_boxOpenSprite5, ui->m_pLabelTTF42, ui->m_boxButton5}};
    const std::vector<FeastBox> boxes = cmdData_ ? week().boxes : std::vector<FeastBox>();
    const int score = cmdData_ ? week().score : 0;
    std::size_t at = 0;
    for (const Place& place : places) {
        // Places beyond the week's boxes get an empty box: closed, without points and with a
        // disabled button. Before the data this holds for all five.
        const FeastBox box = at < boxes.size() ? boxes[at] : FeastBox{};
        place.closed->setVisible(!box.isTaken);
        place.opened->setVisible(box.isTaken);
        // Before the answer only the first one is bright.
        constexpr Color3 kBright{255, 255, 255}, kDim{128, 128, 128};
        place.closed->setColor(cmdData_ || at == 0 ? kBright : kDim);
        // Grey until the points suffice: with a score of 30, a box at 30 is coloured and one at 50
        // is grey.
        CCCommonUtilsForLua::setSpriteGray(place.closed, cmdData_ && score < box.threshold);
        place.points->setString(at < boxes.size() ? std::to_string(box.threshold) : "");
        place.button->setEnabled(at < boxes.size() && isCurrent());
        // Asked for ahead of time, so that clickIndex can find the contents in the cache when the
        // player taps.
        if (!box.reward.empty()) GlobalData::checkAndRequestRewardData(box.reward);
        ++at;
    }
    // A fill still running from the last redraw would go on scaling the bar against the new one,
    // so it stops before the bar returns to zero.
    ui->m_progressSprite->stopAllActions();
    ui->m_progressSprite->setScaleX(0);
    if (cmdData_) ui->m_progressSprite->runAction(actions::scaleTo(kSeconds, week().progress(), 1));
}

void Anniversary3view::clickIndex(std::size_t number) {
    if (!isCurrent() || number >= week().boxes.size()) return;
    const FeastBox& box = week().boxes[number];
    // A box that is reached and not taken is claimed. In the other cases, too few points or
    // already taken, the tap shows the contents instead, and does nothing while they aren't
    // cached.
    if (!box.isTaken && week().score >= box.threshold) {
        std::make_shared<Anniversary3BoxCmd>(static_cast<int>(number) + 1)->send();
        return;
    }
    if (const Array reward = GlobalData::getCachedRewardData(box.reward); !reward.empty())
        openDialog("RewardShowView", {reward, getLang("152565")});
}

}  // namespace
