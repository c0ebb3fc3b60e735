// The list that most screens use: one table view, driven by the call-backs of a parameter table.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <utility>

#include "Editor/TableViewSmoker.h"
#include "engine/ScrollView.h"

class TableViewExt : public Node {
public:
    struct Param {
        Size size;
        Direction direction = Direction::Horizontal;
        /// Makes a cell and fills it for the row; nothing leaves the row empty.
        std::function<std::shared_ptr<TableViewCell>(int idx)> createFunc;
        /// Refills a recycled cell.
        std::function<void(TableViewCell& cell, int idx)> refreshFunc;
        std::optional<Size> cellSize;
        /// Asked instead of `cellSize` when given.
        std::function<Size(TableView& view, int idx)> cellSizeFunc;
        int cellNum = 0;
        /// Asked instead of `cellNum` when given, at the start and on every reload.
        std::function<int()> numFunc;
        std::function<void(TableViewCell& cell)> touchFunc;
        /// Reported only to lists that take taps as well.
        std::function<void()> scrollFunc;

        /// Both functions for the cells at once: `fill(cell, idx)` says what a row shows. `make` builds what a cell's own
        /// `create()` or its layout don't.
        template <class Cell = TableViewCell, class Fill, class Make = std::shared_ptr<Cell> (*)()>
        void cells(Fill fill, Make make = TableViewSmoker::createCell<Cell>) {
            refreshFunc = [fill](TableViewCell& cell, int idx) { fill(*TableViewSmoker::contentOf<Cell>(&cell), idx); };
            createFunc = [fill, make = std::move(make)](int idx) -> std::shared_ptr<TableViewCell> {
                const std::shared_ptr<Cell> cell = make();
                if (!cell) return nullptr;
                auto holder = TableViewSmoker::holderOf(cell);
                fill(*cell, idx);
                return holder;
            };
        }
    };

    /// Nothing, and a line in the log, without the functions and a cell size that every list needs.
    static std::shared_ptr<TableViewExt> create(Param param);
    /// Puts a list into `place`, as large as that unless `param` says otherwise.
    static TableViewExt* addTo(Node& place, Param param, std::string_view name = {}) {
        return put<TableViewExt>(place, std::move(param), name);
    }

    virtual void reloadData();
    /// The same count keeps the scroll position, another one starts again.
    virtual void resetListByNumChange(int num);
    void resetCellNum(int num, bool keepOffset, bool isArrange = true);
    /// Changes the count at the end of the list and holds the view where it is.
    void reArrangeCell(int num);
    int getCellNum() const { return count_; }

    TableViewCell* cellAtIndex(int idx) const { return table_->cellAtIndex(idx); }
    /// Hands new data to the cell of that row while it is in view.
    template <class Cell, class Data>
    void reloadCell(int idx, const Data& data) {
        if (auto* cell = dynamic_cast<Cell*>(cellAtIndex(idx))) cell->refresh(data);
    }
    std::shared_ptr<TableViewCell> dequeueCell() { return table_->dequeueCell(); }

    /// The size of all rows together, unlike the node's own size, which touches are tested against.
    Size getContentSize() const { return table_->getScrollSize(); }
    /// As given at the start.
    Size getViewSize() const { return param_.size; }
    void setViewSize(Size size) { table_->setViewSize(size); }
    Vec2 getContentOffset() const { return table_->getContentOffset(); }
    void setContentOffset(Vec2 offset, bool animated = false) { table_->setContentOffset(offset, animated); }
    void setContentOffsetInDuration(Vec2 offset, float seconds) { table_->setContentOffsetInDuration(offset, seconds); }
    Vec2 minContainerOffset() const { return table_->minContainerOffset(); }
    Vec2 maxContainerOffset() const { return table_->maxContainerOffset(); }
    /// Brings an offset that was set from outside back between the two above.
    void checkOffsetRange();
    Node* getContainer() const { return table_->getContainer(); }
    TableView* getTableView() const { return table_; }
    /// Stops what moves the list by itself.
    void unscheduleAllSelectors() { table_->unscheduleAll(); }

    Direction getDirection() const { return table_->getDirection(); }
    void setDirection(Direction direction) { table_->setDirection(direction); }
    void setBounceable(bool bounceable) { table_->setBounceable(bounceable); }
    /// Whether the player can drag the list.
    void setTouchEnabled(bool enabled) { table_->setDragEnabled(enabled); }
    void setSwallowsTouches(bool swallows) { table_->setSwallowsTouches(swallows); }

protected:
    template <class List>
    static List* put(Node& place, typename List::Param param, std::string_view name) {
        if (param.size == Size{}) param.size = place.getContentSize();
        const std::shared_ptr<List> list = List::create(std::move(param));
        if (!list) return nullptr;
        list->setName(name);
        place.addChild(list);
        return list.get();
    }
    /// Builds the list; false when the parameters lack something.
    bool build(Param param);

private:
    Param param_;
    TableView* table_ = nullptr;
    int count_ = 0;
    Size lastCellSize_;
};
