/*
 * Spreads a list of entries over rows of five icons, of which one can be open and show details and
 * a button for its chosen icon. Opening the picker builds the rows with the first one open; a tap
 * goes to the picker, which by default changes the rows' state and has the table drawn again.
 * While drawing, the cells ask the picker's subclass what an icon and its details look like, and
 * they hand the button's press to it. Rows, cells and icons hold a plain pointer to the picker, so
 * they must not outlive it.
 */
#include "game/equipment/ForgePicker.h"

#include <algorithm>

#include "StoneSelectCellCell_ui.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/equipment/ForgePictures.h"
#include "host/CommonNodes.h"

namespace {

constexpr std::size_t kInRow = 5;
// The 82 by which an open row is higher is the room for the details under its icons.
constexpr float kOpenHeight = 190, kClosedHeight = 108;

/// One icon of a row.
class StoneSelectCellCell : public Node {
public:
    static std::shared_ptr<StoneSelectCellCell> create(ForgePicker* picker, const ForgePicker::Entry& entry) {
        auto cell = std::make_shared<StoneSelectCellCell>();
        if (!StoneSelectCellCell_ui::create(*cell)) return nullptr;
        cell->picker_ = picker;
        cell->entry_ = entry;
        cell->show(picker->iconOf(entry));
        return cell;
    }
    void mark() { ui->m_markSpr->setVisible(true); }

    bool onTouchBegan(float x, float y) override { return ui->m_touchNode->isPointInside({x, y}); }
    void onTap(float x, float y) override {
        if (ui->m_touchNode->isPointInside({x, y})) picker_->touched(entry_);
    }

    std::shared_ptr<StoneSelectCellCell_ui> ui;

private:
    void show(const ForgePicker::Icon& icon) {
        // An entry that isn't there takes no touches and gets no picture, but its count and tick
        // are still set.
        setTouchEnabled(icon.isThere);
        ui->m_numLabel->setString(icon.count);
        ui->m_yesSprite->setVisible(icon.isTicked);
        if (!icon.isThere) return;
        constexpr float kSize = 90;
        showForgeItem(*ui->m_iconNode, entry_.itemId, kSize, icon.isGray);
    }

    ForgePicker* picker_ = nullptr;
    ForgePicker::Entry entry_;
};

}  // namespace

bool ForgePicker::open(const std::vector<Entry>& entries, float posy) {
    if (!StoneSelectView_ui::create(*this)) return false;
    setModelLayerOpacity(0);
    watchOutside(ui->m_listNode);
    // As high as what it lists.
    constexpr float kEdge = 10;
    // Up to five entries make one open row, 190 high; more make 298, an open and a closed row, and
    // the rest is scrolled to. The height set in the layout is the limit.
    const Size list{
        ui->m_listNode->getViewSize().width,
        std::min(ui->m_listNode->getViewSize().height, kOpenHeight + (entries.size() > kInRow ? kClosedHeight : 0))};
    ui->m_listNode->setViewSize(list);
    // The panel gets its size first, because its bounding box then tells how high it may stand.
    for (Node* node : {static_cast<Node*>(ui->m_panel), static_cast<Node*>(ui->m_groundSpr)})
        node->setContentSize(list.width, list.height + 2 * kEdge);
    // The place is told in points of the window.
    const float highest =
        Director::getInstance().getWinSize().height / getScale() - ui->m_panel->getBoundingBox().height;
    // The inner max matters for a panel higher than the window: std::clamp must not be given an
    // upper bound below the lower one.
    ui->m_panel->setPositionY(std::clamp(posy / getScale(), 0.0f, std::max(0.0f, highest)));

    for (std::size_t i = 0; i < entries.size(); ++i) {
        // Seven entries begin rows at 0 and 5: an open one with five icons and a closed one with
        // two. No row is ever empty, so activeIdx 0 is valid from the start.
        if (i % kInRow == 0) data_.push_back({.open = i == 0, .picker = this});
        data_.back().ids.push_back(entries[i]);
    }
    ui->setTableViewDataSource<StoneSelectCell>(ui->m_listNode, data_);
    return true;
}

// Item id and uuid must both match. An entry that is in no row closes them all.
void ForgePicker::select(const Entry& entry) {
    if (data_.empty()) return;
    // Read before the loop overwrites it. The view scrolls when the last row goes from closed to
    // open, not when another icon is tapped in it.
    const bool wasLastOpen = data_.back().open;
    for (Row& row : data_) {
        const auto found = std::ranges::find(row.ids, entry);
        row.open = found != row.ids.end();
        if (row.open) row.activeIdx = static_cast<std::size_t>(found - row.ids.begin());
    }
    ui->updateTableViewDataSource<StoneSelectCell>(ui->m_listNode, data_);
    // The last row opens below the view's foot.
    if (!wasLastOpen && data_.back().open) ui->m_listNode->showCell(static_cast<int>(data_.size()) - 1);
}

Size StoneSelectCell::sizeOf(const ForgePicker::Row& row) { return {640, row.open ? kOpenHeight : kClosedHeight}; }

void StoneSelectCell::refreshCell(const ForgePicker::Row& row) {
    // Kept because the button's press comes later and needs the row's picker and chosen entry.
    row_ = row;
    constexpr float kFirst = 70, kApart = 125;
    // The icons stay in the upper 108 of the row, so an open one lifts them by 82.
    ui->m_mainNode->setPositionY(row.open ? kOpenHeight - kClosedHeight : 0);
    ui->m_mainNode->removeAllChildren();
    for (std::size_t i = 0; i < row.ids.size(); ++i) {
        const auto icon = StoneSelectCellCell::create(row.picker, row.ids[i]);
        if (!icon) continue;
        icon->setAnchorPoint(0.5f, 0.5f);
        // The place comes from the index, not from the number of icons made, so one that fails
        // leaves a gap and the arrow still meets the chosen one. Index 2 stands at 70 + 2 * 125 =
        // 320, the middle of the row.
        icon->setPosition(kFirst + kApart * static_cast<float>(i), kClosedHeight / 2);
        if (row.open && i == row.activeIdx) icon->mark();
        ui->m_mainNode->addChild(icon);
    }
    ui->m_detailNode->setVisible(row.open);
    if (!row.open) return;
    const ForgePicker::Detail detail = row.picker->detailOf(row.ids[row.activeIdx]);
    ui->m_arrowSpr->setPositionX(kFirst + kApart * static_cast<float>(row.activeIdx));
    ui->m_nameLabel->setString(detail.name);
    ui->m_riskLabel->setString(detail.more);
    ui->m_btn->setVisible(!detail.button.empty());
    ui->m_btn->setEnabled(detail.isEnabled);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn, detail.button);
}

void StoneSelectCell::onClickBtn() { row_.picker->press(row_.ids[row_.activeIdx]); }
