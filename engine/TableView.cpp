/*
 * Shows a scrolling list whose cells exist only for the rows in view. layOut asks the source for
 * count and sizes, recycles the cells in use and sets the scroll size and offset; didScroll then
 * has updateCells fetch and place what the window needs. Positions are worked out as a distance
 * from the start of the list, which scrolledBy and offsetFor translate from and to container
 * offsets for each direction and fill order. Cells in the container stand in used_, sorted by
 * index, and the others wait in free_ until the source takes them with dequeueCell.
 */
#include <algorithm>
#include <cmath>

#include "engine/ScrollView.h"

TableView::TableView() { setDirection(Direction::Vertical); }

std::shared_ptr<TableView> TableView::create(Size viewSize, Direction direction) {
    auto view = std::make_shared<TableView>();
    view->setDirection(direction);
    view->setViewSize(viewSize);
    return view;
}

// Holds on to the distance from the first row rather than to the raw offset, which for TopDown is
// counted from minContainerOffset().
void TableView::setViewSize(Size size) {
    if (size == getViewSize()) return;
    const float scrolled = loaded_ ? scrolledBy() : 0;
    ScrollView::setViewSize(size);
    if (loaded_) setContentOffset(limited(offsetFor(scrolled)));
}

void TableView::setVerticalFillOrder(FillOrder order) {
    if (order_ == order) return;
    order_ = order;
    if (loaded_) reloadData();
}

void TableView::reloadData() { layOut(false); }
void TableView::refreshData() { layOut(true); }

void TableView::layOut(bool keepOffset) {
    if (updating_) {
        // Asked for by a cell that is just being filled: the list is laid out again right after.
        scheduleOnce([this, keepOffset] { layOut(keepOffset); }, 0);
        return;
    }
    const auto held = ref(this);
    // Read while the old rows and scroll size still hold, and turned back into an offset once the
    // new ones are set.
    const float scrolled = loaded_ && keepOffset ? scrolledBy() : 0;
    const std::vector<std::shared_ptr<TableViewCell>> old = std::move(used_);
    used_.clear();
    for (const auto& cell : old) recycle(cell);

    loaded_ = true;
    count_ = source.count ? std::max(source.count(), 0) : 0;
    // Entry i is where row i ends and row i + 1 starts: lengths 40, 60 and 50 give 40, 100 and
    // 150. Without source.size it stays empty, and startOf, lengthOf and indexAt reckon with
    // cellSize_ for each row.
    ends_.clear();
    if (source.size) {
        ends_.reserve(count_);
        float end = 0;
        for (int idx = 0; idx < count_; ++idx) {
            const Size size = source.size(idx);
            end += std::fmax(isHorizontal() ? size.width : size.height, 0);
            ends_.push_back(end);
        }
    }
    const Size view = getViewSize();
    setScrollSize(isHorizontal() ? Size{total(), view.height} : Size{view.width, total()});
    const Vec2 offset = offsetFor(scrolled);
    setContentOffset(keepOffset ? limited(offset) : offset);
}

float TableView::total() const { return count_ > 0 ? startOf(count_ - 1) + lengthOf(count_ - 1) : 0; }

float TableView::startOf(int idx) const {
    if (!ends_.empty()) return idx > 0 ? ends_[idx - 1] : 0;
    return idx * lengthOf(idx);
}

float TableView::lengthOf(int idx) const {
    if (!ends_.empty()) return ends_[idx] - (idx > 0 ? ends_[idx - 1] : 0);
    return std::fmax(isHorizontal() ? cellSize_.width : cellSize_.height, 0);
}

// Gives count_ for a place behind the last row, and also when rows of equal size have no length.
// Rows without length are skipped: with ends 40, 40 and 100, the place 40 belongs to row 2.
int TableView::indexAt(float along) const {
    if (ends_.empty()) {
        const float length = lengthOf(0);
        return length > 0 ? static_cast<int>(std::clamp(std::floor(along / length), 0.0f, static_cast<float>(count_)))
                          : count_;
    }
    return static_cast<int>(std::upper_bound(ends_.begin(), ends_.end(), along) - ends_.begin());
}

// With TopDown the lowest container offset shows the first row at the top: a minimum of -500 and
// an offset of -450 make 50. offsetFor is the exact reverse and has to change along with this.
float TableView::scrolledBy() const {
    const Vec2 offset = getContentOffset();
    if (isHorizontal()) return -offset.x;
    return order_ == FillOrder::TopDown ? offset.y - minContainerOffset().y : -offset.y;
}

Vec2 TableView::offsetFor(float scrolled) const {
    if (isHorizontal()) return {-scrolled, 0};
    return {0, order_ == FillOrder::TopDown ? minContainerOffset().y + scrolled : -scrolled};
}

Vec2 TableView::limited(Vec2 offset) const {
    Vec2 result = ScrollView::limited(offset);
    // Above 0, scrolledBy would turn negative and the first row would leave the bottom edge.
    if (!isHorizontal() && order_ == FillOrder::BottomUp) result.y = std::fmin(result.y, 0);
    return result;
}

void TableView::didScroll() {
    updateCells();
    ScrollView::didScroll();
}

// Finds the rows that touch the window and swaps only those that differ. Rows of 50 in a view of
// 120, scrolled by 60, make a window from 60 to 180, so first is 1 and last is 4.
void TableView::updateCells() {
    if (!loaded_ || updating_) return;
    const float from = scrolledBy();
    const float to = from + (isHorizontal() ? getViewSize().width : getViewSize().height);
    int first = 0, last = 0;  // the rows in view, without the last one
    if (to > 0 && from < total()) {
        first = std::min(indexAt(std::fmax(from, 0)), count_);
        last = first;
        while (last < count_ && startOf(last) < to) ++last;
    }
    // As used_ is sorted, its first index and its size are enough to compare. A row for which the
    // source gave no cell makes the size differ, so it is asked for again.
    if (!used_.empty() && used_.front()->getIdx() == first && static_cast<int>(used_.size()) == last - first) return;

    // The call-backs below may scroll or reload. Until this is cleared a nested updateCells
    // returns at once and layOut puts itself off, so used_ and free_ are not changed by a second
    // pass.
    updating_ = true;
    std::vector<std::shared_ptr<TableViewCell>> kept;
    const std::vector<std::shared_ptr<TableViewCell>> old = used_;
    for (const auto& cell : old) {
        if (cell->getIdx() >= first && cell->getIdx() < last) kept.push_back(cell);
    }
    // Set before anything is recycled, so that willRecycle finds only the staying rows through
    // cellAtIndex.
    used_ = kept;
    for (const auto& cell : old) {
        if (cell->getIdx() < first || cell->getIdx() >= last) recycle(cell);
    }
    for (int idx = first; idx < last; ++idx) {
        if (cellAtIndex(idx)) continue;
        // A row gets the cell back that showed it last, and leaves those of the other rows in view to them.
        const auto own =
            std::find_if(free_.rbegin(), free_.rend(), [&](const auto& cell) { return cell->getIdx() == idx; });
        const auto spare = std::find_if(free_.begin(), free_.end(), [&](const auto& cell) {
            return cell->getIdx() < first || cell->getIdx() >= last;
        });
        // The chosen cell moves to the front, where dequeueCell takes it, and the others keep
        // their order: with 7, 2, 3 waiting and row 3 wanted, the result is 3, 7, 2.
        const auto next = own != free_.rend() ? std::prev(own.base()) : spare;
        if (next != free_.end()) std::rotate(free_.begin(), next, std::next(next));
        const std::shared_ptr<TableViewCell> cell = source.cell ? source.cell(idx) : nullptr;
        if (!cell) continue;
        place(*cell, idx);
        // Kept rows may lie on either side of the new one, and cellAtIndex searches by halves, so
        // the order by index must hold.
        const auto at =
            std::find_if(used_.begin(), used_.end(), [&](const auto& other) { return other->getIdx() > idx; });
        used_.insert(at, cell);
        getContainer()->addChild(cell);
    }
    updating_ = false;
    // A call-back may have scrolled on.
    if (std::fabs(scrolledBy() - from) > 0) updateCells();
}

void TableView::place(TableViewCell& cell, int idx) const {
    cell.setIdx(idx);
    cell.setAnchorPoint(0, 0);
    if (isHorizontal()) cell.setPosition(startOf(idx), 0);
    else if (order_ == FillOrder::BottomUp) cell.setPosition(0, startOf(idx));
    else cell.setPosition(0, total() - startOf(idx) - lengthOf(idx));
}

// The cell keeps its index while it waits, by which updateCells can give it back to the same row.
void TableView::recycle(const std::shared_ptr<TableViewCell>& cell) {
    if (source.willRecycle) source.willRecycle(*cell);
    getContainer()->takeChild(cell.get());
    free_.push_back(cell);
}

std::shared_ptr<TableViewCell> TableView::dequeueCell() {
    if (free_.empty()) return nullptr;
    std::shared_ptr<TableViewCell> cell = std::move(free_.front());
    free_.erase(free_.begin());
    cell->setIdx(-1);
    return cell;
}

TableViewCell* TableView::cellAtIndex(int idx) const {
    const auto at =
        std::lower_bound(used_.begin(), used_.end(), idx, [](const auto& cell, int i) { return cell->getIdx() < i; });
    return at != used_.end() && (*at)->getIdx() == idx ? at->get() : nullptr;
}

// Scrolls no further than needed: in a view of 100 at 0, a row from 130 to 180 leads to 80. The
// start is checked last, so a row longer than the view shows its beginning.
void TableView::showCell(int idx, bool animated) {
    if (idx < 0 || idx >= count_) return;
    const float view = isHorizontal() ? getViewSize().width : getViewSize().height;
    const float start = startOf(idx), end = start + lengthOf(idx);
    float scrolled = scrolledBy();
    if (end > scrolled + view) scrolled = end - view;
    if (start < scrolled) scrolled = start;
    setContentOffset(limited(offsetFor(scrolled)), animated);
}

void TableView::tapped(Vec2 world) {
    for (const auto& cell : used_) {
        Size size = cell->getContentSize();
        const float length = lengthOf(cell->getIdx());
        // A cell takes taps on the whole of its row, however large the node is.
        size = isHorizontal() ? Size{length, getViewSize().height} : Size{getViewSize().width, length};
        const Vec2 at = cell->convertToNodeSpace(world);
        if (!Rect{0, 0, size.width, size.height}.contains(at)) continue;
        // The call-back may reload the list and empty used_, so the cell is held by a copy and the
        // loop is left right after.
        const auto held = cell;
        if (source.touched) source.touched(*held);
        return;
    }
}
