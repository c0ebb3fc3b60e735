// The rewards for the levels of the castle: a box for each, and what is in it.
#include <algorithm>
#include <functional>
#include <iterator>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "ConsumeActivityPointCell_ui.h"
#include "NewbeeCastleRewardCell_ui.h"
#include "NewbeeCastleRewardLine_ui.h"
#include "NewbeeCastleView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activity/NewbeeCastle/NewbeeCastleController.h"
#include "game/activity/NewbeeCastle/NewbeeCastleNotifications.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonText.h"
#include "host/PopupBaseView.h"

namespace {

/// The reward of a level, as the screen shows it.
struct LevelRow {
    int level = 0;
    // The reward was claimed: the level lies below curLevel.
    bool isGet = false;
    /// The castle has this level.
    bool isReached = false;
    std::vector<RewardEntry> reward;
    // Leads back to the view, which decides whether this level may be claimed now.
    std::function<void(int level)> claim;

    /// Of what it shows; its cell may be higher.
    float ground() const;
    // The space that the row takes in the list. cellSizeForTable and showRow both use it, and
    // scrolling would miss its row if they differed.
    float height() const;
};

// Pairs ids and counts by place, up to the end of the shorter list. A pair with an empty half is
// skipped without shifting the others.
std::vector<RewardEntry> rewardsIn(const Dictionary& row) {
    const auto ids = CCCommonUtilsForLua::splitString(row.text("item"), "|"),
               counts = CCCommonUtilsForLua::splitString(row.text("num"), "|");
    std::vector<RewardEntry> rewards;
    for (std::size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) {
        if (ids[i].empty() || counts[i].empty()) continue;
        rewards.emplace_back(R_GOODS, ids[i], Value(counts[i]).number());
    }
    return rewards;
}

class NewbeeCastleViewBoxCell : public TableViewCell {
public:
    void refreshCell(const LevelRow& row) {
        ui->m_curPointLbl->setString(getLang("9401200", row.level));
        // A claimed level shows the empty box and its progress mark, any other the full box.
        ui->m_rewardEmptySp->setVisible(row.isGet);
        ui->m_progress->setVisible(row.isGet);
        ui->m_rewardSp->setVisible(!row.isGet);
    }
    std::shared_ptr<ConsumeActivityPointCell_ui> ui;
};

/// One item of a level; a press on it tells what it does.
class RewardLine : public Node {
public:
    static std::shared_ptr<RewardLine> create(const RewardEntry& reward) {
        constexpr float kIcon = 58;
        auto line = std::make_shared<RewardLine>();
        if (!NewbeeCastleRewardLine_ui::create(*line)) return nullptr;
        LibaoCommonFunc::createItemInfoShow(reward, {.iconNode = line->ui->m_iconNode,
                                                     .iconSize = kIcon,
                                                     .nameLabel = line->ui->m_nameLabel,
                                                     .numLabel = line->ui->m_numLabel});
        // Only goods have a tip that can be found by their id.
        if (reward.type == R_GOODS) setItemTip(*line, goodsTip(reward.id));
        return line;
    }
    std::shared_ptr<NewbeeCastleRewardLine_ui> ui;
};

constexpr Size kBox{102, 112};
constexpr float kLineHeight = 74, kHeadHeight = 60, kButtonHeight = 80, kLeastHeight = 100;

// Two items with the button take 60 + 2 * 74 + 80 = 288; once claimed the button's share goes and
// 208 remain.
float LevelRow::ground() const {
    return kHeadHeight + kLineHeight * static_cast<float>(reward.size()) + (isGet ? 0 : kButtonHeight);
}
// The minimum matters only for a level without items: claimed it takes 100 instead of 60,
// unclaimed 180 instead of 140. A single item already exceeds it.
float LevelRow::height() const { return std::max(ground(), kLeastHeight + (isGet ? 0 : kButtonHeight)); }

}  // namespace

class NewbeeCastleRewardCell : public TableViewCell {
public:
    void refreshCell(const LevelRow& row);

    void onOkBtnClick();

    std::shared_ptr<NewbeeCastleRewardCell_ui> ui;

private:
    LevelRow row_;
};

class NewbeeCastleView : public PopupBaseView {
public:
    static std::shared_ptr<NewbeeCastleView> create();

    void onEnter() override;
    void tableCellTouched(TableView* table, const TableViewCell* cell);
    Size cellSizeForTable(TableView* table, int idx) const;

    std::shared_ptr<NewbeeCastleView_ui> ui;

private:
    void getDataBack();
    void claim(int level);
    /// Brings a row to the top of the list.
    void showRow(std::size_t row);
    /// The place of the level whose turn it is; behind the last one when it isn't shown.
    std::size_t currentRow() const;

    // Source of both tables, so a box and its reward have the same index.
    std::vector<LevelRow> rows_;
};

namespace {

const ScreenRows screens{{"NewbeeCastleView", creates<&NewbeeCastleView::create>, {}, Shown::Full}};

}  // namespace

void NewbeeCastleRewardCell::refreshCell(const LevelRow& row) {
    constexpr float kButtonAbove = 50;
    // Kept for the press on the button, which comes without a row.
    row_ = row;
    // The background ends with the content, even where the cell itself is higher.
    const float height = row.ground();
    ui->m_topNode->setPositionY(height);
    ui->m_sprBG->setContentSize({ui->m_sprBG->getContentSize().width, height});
    ui->m_lvLabel->setString(getLang("9401201", row.level));
    ui->m_infoListNode->removeAllChildren();
    float below = 0;
    for (const RewardEntry& reward : row.reward) {
        const auto line = RewardLine::create(reward);
        if (!line) return;
        // Each line is placed by its lower edge, below the node's origin: the first at -74, the
        // second at -148.
        below += kLineHeight;
        line->setPositionY(-below);
        ui->m_infoListNode->addChild(line);
    }
    // Counted from the top of the row: a height of 288 gives -238, which is 50 above the lower
    // edge.
    ui->m_okBtn->setPositionY(kButtonAbove - height);
    ui->m_okBtn->setVisible(!row.isGet);
    // A level that the castle hasn't reached shows its button, but switched off.
    ui->m_okBtn->setEnabled(row.isReached);
}

void NewbeeCastleRewardCell::onOkBtnClick() {
    // A copy, because the claim can lead to a redraw that overwrites row_, and with it the
    // function that is still running.
    const LevelRow row = row_;
    // Off until the rows are drawn anew, so that a reward isn't claimed twice.
    ui->m_okBtn->setEnabled(false);
    row.claim(row.level);
}

std::shared_ptr<NewbeeCastleView> NewbeeCastleView::create() {
    auto view = std::make_shared<NewbeeCastleView>();
    CCLoadSprite::loadDynamicResourceByName("manual");
    if (!NewbeeCastleView_ui::create(*view, ViewType::Shop)) return nullptr;
    // Without the usual picture the background takes another frame.
    if (!CCLoadSprite::getSF("daily_activity_10.png")) view->ui->m_BGNode->setFrame("daily_activity_1.png");
    view->setTitleName(getLang("9401199"));
    return view;
}

void NewbeeCastleView::onEnter() {
    // Both events mean that curLevel may have changed, so both rebuild the rows.
    CCSafeNotificationCenter::observe(this, {kNewbeeCastleLevels, kNewbeeCastleReward}, [this] { getDataBack(); });
    newbeeCastle().getCurRewardLevel();
}

void NewbeeCastleView::getDataBack() {
    constexpr int kAhead = 2;
    constexpr float kApart = 100;
    const int reached = NewbeeCastleController::castleLevel();
    rows_.clear();
    for (const Dictionary& row : newbeeCastle().getXMLData()) {
        const int level = row.integer("level");
        // The rows are sorted by level, so nothing after this one can qualify. A castle at 7 shows
        // rewards up to level 9.
        if (level > reached + kAhead) break;
        // With curLevel 5 and a castle at 7, level 4 is claimed, 5 to 7 have an active button, and
        // 8 and 9 are only a preview.
        rows_.push_back({level, level < newbeeCastle().curLevel, level <= reached, rewardsIn(row),
                         [this](int chosen) { claim(chosen); }});
    }
    // rows_ has to be complete before the tables are updated, since cellSizeForTable reads it by
    // index.
    ui->updateTableViewDataSource<NewbeeCastleViewBoxCell>(ui->m_boxListTableView, rows_);
    ui->updateTableViewDataSource<NewbeeCastleRewardCell>(ui->m_listNode, rows_);
    // The level in turn isn't listed when all rewards are claimed or when it lies too far ahead;
    // there is no row to move to then.
    if (currentRow() == rows_.size()) return;
    // The boxes are moved only if they don't all fit. The fifth box, index 4, asks for an offset
    // of -500.
    if (kApart * static_cast<float>(rows_.size()) > ui->m_boxListTableView->getViewSize().width) {
        ui->m_boxListTableView->setContentOffset({-kApart * static_cast<float>(currentRow() + 1), 0});
        checkTableViewOffsetRange(ui->m_boxListTableView);
    }
    showRow(currentRow());
}

std::size_t NewbeeCastleView::currentRow() const {
    // Looks for the exact level, so a gap in the configured levels also gives the end.
    const auto row = std::find_if(rows_.begin(), rows_.end(),
                                  [](const LevelRow& each) { return each.level == newbeeCastle().curLevel; });
    return static_cast<std::size_t>(std::distance(rows_.begin(), row));
}

void NewbeeCastleView::showRow(std::size_t row) {
    float above = 0;
    for (std::size_t i = 0; i < row; ++i) above += rows_[i].height();
    // The smallest offset shows the top of the list; adding the heights of the rows above pushes
    // them out of sight. Two rows of 208 add 416.
    ui->m_listNode->setContentOffset({0, ui->m_listNode->minContainerOffset().y + above});
    checkTableViewOffsetRange(ui->m_listNode);
}

void NewbeeCastleView::claim(int level) {
    // Rewards go strictly in order. With curLevel 5, a press on level 7 sends nothing: the player
    // gets a hint that names 5, and the list moves to that row if it is shown.
    if (level == newbeeCastle().curLevel) return newbeeCastle().getLevelReward();
    // The lower levels come first.
    CCCommonUtilsForLua::flyHint(getLang("9440048", newbeeCastle().curLevel));
    if (currentRow() < rows_.size()) showRow(currentRow());
}

void NewbeeCastleView::tableCellTouched(TableView* table, const TableViewCell* cell) {
    const auto row = static_cast<std::size_t>(cell->getIdx());
    // Only the boxes lead anywhere. A negative index turns into a huge number here and fails the
    // comparison with the size.
    if (table == ui->m_boxListTableView && row < rows_.size()) showRow(row);
}

Size NewbeeCastleView::cellSizeForTable(TableView* table, int idx) const {
    if (table == ui->m_boxListTableView) return kBox;
    // Boxes all have one size, while a reward row grows with its items and shrinks once it is
    // claimed.
    return {ui->m_listNode->getViewSize().width, rows_[idx].height()};
}
