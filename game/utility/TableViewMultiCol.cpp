/*
 * Builds each table row out of several grids that the delegate supplies. When a row is recycled,
 * its grids move to `freed_`, from where the delegate can fetch them with `dequeueGrid` while the
 * row is filled again. Until a delegate is set the table has no rows.
 */
#include "game/utility/TableViewMultiCol.h"

TableViewMultiCol::TableViewMultiCol(Size viewSize) {
    const auto table = TableView::create(viewSize);
    table_ = table.get();
    table->source.count = [this] { return delegate_ ? delegate_->numberOfCellsInTableView(*this) : 0; };
    table->source.size = [this](int row) { return rowSize(row); };
    table->source.cell = [this](int row) { return rowAt(row); };
    addChild(table);
}

Size TableViewMultiCol::rowSize(int row) {
    if (!delegate_) return {};
    // Only the side across the scroll direction grows: 3 grids of 100 by 80 make a vertical list's
    // row 300 by 80.
    Size size = delegate_->gridSizeForTable(*this, row);
    (isHorizontal() ? size.height : size.width) *= static_cast<float>(delegate_->numberOfGridsInCell(*this));
    return size;
}

std::shared_ptr<TableViewCell> TableViewMultiCol::rowAt(int row) {
    if (!delegate_) return nullptr;
    const int grids = delegate_->numberOfGridsInCell(*this);
    std::shared_ptr<TableViewCell> cell = table_->dequeueCell();
    if (cell) {
        // A copy of the list, because `takeChild` changes the row's children during the loop. The
        // cast below relies on a row holding nothing but grids.
        const std::vector<NodePtr> old = cell->getChildren();
        for (const NodePtr& grid : old) {
            cell->takeChild(grid.get());
            freed_.push_back(std::static_pointer_cast<TableViewCell>(grid));
        }
    } else {
        cell = TableViewCell::create();
    }
    const Size size = delegate_->gridSizeForTable(*this, row);
    cell->setContentSize(rowSize(row));
    const bool fromTop = table_->getVerticalFillOrder() == FillOrder::TopDown;
    for (int k = 0; k < grids; ++k) {
        // With 3 grids in a row, row 2 holds indices 6, 7 and 8. Without a grid for an index its
        // place stays free, as at the end of a last row that isn't full.
        const int index = row * grids + k;
        const std::shared_ptr<TableViewCell> grid = delegate_->gridAtIndex(*this, index);
        if (!grid) continue;
        // Set only after `gridAtIndex` has returned, so the delegate should go by the index it is
        // given.
        grid->setIdx(index);
        grid->setAnchorPoint(0, 0);
        // Heights count from the bottom: of 3 grids of 80 filled from the top, the first stands at
        // 160.
        if (isHorizontal()) grid->setPosition(0, size.height * static_cast<float>(fromTop ? grids - k - 1 : k));
        else grid->setPosition(size.width * static_cast<float>(k), 0);
        cell->addChild(grid, grid->getZOrder());
    }
    return cell;
}

std::shared_ptr<TableViewCell> TableViewMultiCol::dequeueGrid() {
    if (freed_.empty()) return nullptr;
    std::shared_ptr<TableViewCell> grid = std::move(freed_.front());
    freed_.pop_front();
    return grid;
}
