// The rewards of the seven days after a player's return.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "RecallCell_ui.h"
#include "RecallView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/recall/RecallController.h"
#include "game/recall/RecallNotifications.h"
#include "game/utility/CountDown.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"

// Lays out a cell for each day's reward, with a countdown to the event's end and a button that
// claims today's. create() draws what the controller already knows and asks for the data just when
// there is none; its arrival runs refresh(), which renews the clock, the cells and the button. A
// claim disables the button at once, and its reply rebuilds the cells. The state of the days lives
// in the controller, and each cell reads it while it is created.
class RecallView : public PanelPopup {
public:
    static std::shared_ptr<RecallView> create();
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kRecallData, [this] { refresh(); });
        // The button isn't refreshed here: after a claim it stays disabled, as onRewardClick()
        // left it.
        CCSafeNotificationCenter::observe(this, kRecallReward, [this] { refreshCells(); });
    }

    void onExit() override { CCSafeNotificationCenter::postNotification(kRecallLeft); }

    void onRewardClick();
    void onHelpClick() { CCCommonUtilsForLua::flyText(getLang("151273")); }

    std::shared_ptr<RecallView_ui> ui;

private:
    void refresh();
    void refreshCells();
    void refreshBtn();
};

class RecallCell : public Node {
public:
    static std::shared_ptr<RecallCell> create(int day);

    void onClick() const;

    std::shared_ptr<RecallCell_ui> ui;

private:
    // Counted from 1, as the controller expects it.
    int day_ = 0;
};

namespace {

const ScreenRows screens{{"RecallView",
                          creates<&RecallView::create>,
                          {},
                          Shown::Dialog,
                          "left open: the clock says that the event is over"}};

}  // namespace

std::shared_ptr<RecallView> RecallView::create() {
    auto view = std::make_shared<RecallView>();
    if (!RecallView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::PressedAndReleasedOutside, Touch::tremble());
    view->ui->m_timeLabel->setString(format_time(0));
    view->refresh();
    if (!recall().hasData()) recall().startGetData();
    return view;
}

void RecallView::refresh() {
    countDown(ui->m_timeLabel, serverTime(recall().endTime()));
    refreshCells();
    refreshBtn();
}

void RecallView::refreshCells() {
    constexpr int kColumns = 4;
    constexpr float kWide = 124, kHigh = 139;
    // The cells are rebuilt and not updated, since they read the state of their day just once, in
    // RecallCell::create().
    ui->m_mountNode->removeAllChildren();
    for (int day = 1; day <= RecallController::kRewards; ++day) {
        const auto cell = RecallCell::create(day);
        if (!cell) return;
        const int row = (day - 1) / kColumns, column = (day - 1) % kColumns;
        // A last row that isn't full is centered by its own number of cells. With seven rewards,
        // day 1 is in a row of four and lands at x = -1.5 * 124 = -186, y = 69.5; day 6 is the
        // second of three and lands at x = 0, y = -69.5.
        const int inRow = std::min(kColumns, RecallController::kRewards - row * kColumns);
        const float fromMiddle = static_cast<float>(column) - static_cast<float>(inRow - 1) / 2;
        cell->setPosition(fromMiddle * kWide, (0.5f - static_cast<float>(row)) * kHigh);
        ui->m_mountNode->addChild(cell);
    }
}

void RecallView::onRewardClick() {
    recall().startRwd();
    // Disabled before the reply is there, so that a second press can't claim again.
    ui->m_btn->setEnabled(false);
}

void RecallView::refreshBtn() { ui->m_btn->setEnabled(recall().isCanRwdToday() && recall().hasData()); }

std::shared_ptr<RecallCell> RecallCell::create(int day) {
    auto cell = std::make_shared<RecallCell>();
    if (!RecallCell_ui::create(*cell)) return nullptr;
    cell->day_ = day;
    cell->setAnchorPoint(0.5f, 0.5f);
    const int taken = recall().receiveNums();
    const bool isTaken = day <= taken;
    // Days are claimed in order. With two taken, days 1 and 2 are grey and day 3 is open if
    // today's reward can still be claimed; days 4 and later are locked. Once today's is taken, the
    // next day is locked as well.
    const bool isLocked = !isTaken && !(day == taken + 1 && recall().isCanRwdToday());
    const auto& ui = *cell->ui;
    ui.m_layerColor->setVisible(isLocked);
    ui.m_lockSpr->setVisible(isLocked);
    for (Node* picture : {ui.m_bg, ui.m_baoxiang}) CCCommonUtilsForLua::setSpriteGray(picture, isTaken);
    ui.m_dayLabel->setString(getLang("106036", day));
    return cell;
}

void RecallCell::onClick() const {
    const Array rewards = recall().getRwdDataByDay(day_);
    // The state of the day isn't asked, so locked and claimed days can be looked at too. Without
    // known rewards the click does nothing.
    if (!rewards.empty()) openDialog("RewardShowView", {rewards, getLang("151134")});
}
