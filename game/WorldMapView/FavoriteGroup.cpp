/*
 * Draws one group of the favorites list as a table cell: a head 60 high and, while the group is
 * open, a row 170 high for each position. sizeOf() and refresh() both rely on heightOfRows(), so
 * the space the table reserves matches what is drawn. The list view is reached through a plain
 * pointer, for the edit mode and to report taps on the head.
 */
#include "game/WorldMapView/FavoriteGroup.h"

#include "CommonLib/Lang.h"
#include "game/WorldMapView/FavoriteNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

constexpr Size kHead{640, 60};
constexpr float kRowHeight = 170;

// Group numbers start at 1, so index must be 1 to 4.
const char* titleOf(int index) {
    constexpr const char* kTitles[] = {"108505", "108506", "108520", "104738"};
    return kTitles[index - 1];
}

// An open group of 3 gives 510, which makes the cell 570 high; a closed or empty group gives 0.
float heightOfRows(const FavoriteListView::Group& group) {
    return group.openState ? kRowHeight * static_cast<float>(group.dataList.size()) : 0;
}

}  // namespace

std::shared_ptr<FavoriteGroup> FavoriteGroup::create(FavoriteListView& list) {
    auto cell = std::make_shared<FavoriteGroup>();
    if (!Lua_FavoriteGroup_ui::create(*cell)) return nullptr;
    cell->list_ = &list;
    cell->setTouchEnabled(true);
    return cell;
}

Size FavoriteGroup::sizeOf(const FavoriteListView::Group& group) {
    return {kHead.width, kHead.height + heightOfRows(group)};
}

void FavoriteGroup::refresh(const FavoriteListView::Group& group) {
    index_ = group.index;
    setContentSize(sizeOf(group));
    // Rows are laid out downwards at negative y, so the layout is raised by their total height.
    ui->nodeccb->setPositionY(heightOfRows(group));
    ui->m_titleLabel->setString(getLang(titleOf(group.index)));
    ui->m_floorLabel->setString(static_cast<int>(group.dataList.size()));
    ui->m_jiantouSpr->setRotation(group.openState ? 90 : 0);
    showRows(group);
}

void FavoriteGroup::showRows(const FavoriteListView::Group& group) {
    constexpr float kFrameOverhang = 8;
    // rows_ does not own the rows, so its pointers are dropped before the children are removed.
    rows_.clear();
    ui->m_listNode->removeAllChildren();
    const float height = heightOfRows(group);
    ui->m_downNode->setVisible(height > 0);
    if (height == 0) return;
    for (Node* frame : {static_cast<Node*>(ui->m_left9sprite), static_cast<Node*>(ui->m_right9sprite)}) {
        frame->setContentSize(frame->getContentSize().width, height + kFrameOverhang);
    }
    float y = 0;
    for (const auto& item : group.dataList) {
        const auto row = FavoriteCell::create(item, list_->isChecking());
        if (!row) return;
        // The step comes first: the rows stand at -170, -340 and so on.
        y -= kRowHeight;
        row->setPosition(0, y);
        ui->m_listNode->addChild(row);
        rows_.push_back(row.get());
    }
}

void FavoriteGroup::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_CHECK_BTN_CHANGE, [this](const Value& isChecking) {
        // Rows redraw from their items, so this covers a changed edit mode as well as ticks set
        // all at once.
        for (FavoriteCell* row : rows_) row->setChecking(isChecking.boolean());
    });
}

bool FavoriteGroup::onTouchBegan(float x, float y) { return ui->m_myTouchNode->isPointInside({x, y}); }

void FavoriteGroup::onTap(float x, float y) {
    if (ui->m_myTouchNode->isPointInside({x, y})) list_->setOpenNum(index_);
}
