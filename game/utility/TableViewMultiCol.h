// A grid: a list whose every row holds several grids side by side, or stacked in a horizontal one.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "Editor/TableViewSmoker.h"
#include "engine/ScrollView.h"

class TableViewMultiCol : public Node {
public:
    /// What the grid shows. Each function is called with the widget first.
    struct Delegate {
        std::function<Size(TableViewMultiCol& view, int row)> gridSizeForTable;
        std::function<int(TableViewMultiCol& view)> numberOfGridsInCell;
        std::function<int(TableViewMultiCol& view)> numberOfCellsInTableView;
        /// Refill what `dequeueGrid` gives, or make a new one when there is none. Nothing leaves the place empty.
        std::function<std::shared_ptr<TableViewCell>(TableViewMultiCol& view, int index)> gridAtIndex;
    };

    /// Cells of one size.
    struct Cells {
        Size size;
        int columns = 1;
        std::function<std::size_t()> count;
    };

    explicit TableViewMultiCol(Size viewSize);
    static std::shared_ptr<TableViewMultiCol> create(Size viewSize) {
        return std::make_shared<TableViewMultiCol>(viewSize);
    }

    /// Fills `place` with a grid that begins at its top: `fill(cell, index)` says what a cell shows. `make` builds what a
    /// cell's own `create()` or its layout don't. It shows its first cells with `reloadData`.
    template <class Cell, class Fill, class Make = std::shared_ptr<Cell> (*)()>
    static TableViewMultiCol* addTo(Node& place, Cells cells, Fill fill,
                                    Make make = TableViewSmoker::createCell<Cell>) {
        const auto grid = create(place.getContentSize());
        grid->setDirection(Direction::Vertical);
        grid->setVerticalFillOrder(FillOrder::TopDown);
        grid->setDelegate({
            [size = cells.size](TableViewMultiCol&, int) { return size; },
            [columns = cells.columns](TableViewMultiCol&) { return columns; },
            [cells](TableViewMultiCol&) {
                return (static_cast<int>(cells.count()) + cells.columns - 1) / cells.columns;
            },
            [count = cells.count, fill, make](TableViewMultiCol& grid, int index) -> std::shared_ptr<TableViewCell> {
                const auto place = static_cast<std::size_t>(index);
                if (place >= count()) return nullptr;
                auto cell = std::static_pointer_cast<Cell>(grid.dequeueGrid());
                if (!cell) cell = make();
                if (cell) fill(*cell, place);
                return cell;
            },
        });
        place.addChild(grid);
        return grid.get();
    }

    void setDelegate(Delegate delegate) { delegate_ = std::move(delegate); }
    void setDirection(Direction direction) { table_->setDirection(direction); }
    void setVerticalFillOrder(FillOrder order) { table_->setVerticalFillOrder(order); }
    /// Whether the player can drag the grid.
    void setTouchEnabled(bool enabled) { table_->setDragEnabled(enabled); }
    void setSwallowsTouches(bool swallows) { table_->setSwallowsTouches(swallows); }
    void reloadData() { table_->reloadData(); }

    Vec2 getContentOffset() const { return table_->getContentOffset(); }
    void setContentOffset(Vec2 offset, bool animated = false) { table_->setContentOffset(offset, animated); }
    Vec2 minContainerOffset() const { return table_->minContainerOffset(); }
    Node* getContainer() const { return table_->getContainer(); }
    TableView* getTableView() const { return table_; }
    /// The size of all rows together.
    Size getContentSize() const { return table_->getScrollSize(); }

    /// The grid that waits longest for a new use, or nothing.
    std::shared_ptr<TableViewCell> dequeueGrid();

private:
    bool isHorizontal() const { return table_->getDirection() == Direction::Horizontal; }
    Size rowSize(int row);
    std::shared_ptr<TableViewCell> rowAt(int row);

    std::optional<Delegate> delegate_;
    TableView* table_;
    std::deque<std::shared_ptr<TableViewCell>> freed_;
};
