/*
 * Feeds one child table from the functions in `param_`: the table reads `count_`, refills a
 * recycled cell if there is one and has a new one made otherwise. Code that changes the count sets
 * `count_` before it reloads, because the table reads it back through its source. `build` has to
 * succeed before the table is used, as it creates `table_`.
 */
#include "game/utility/TableViewExt.h"

#include "CommonLib/NodeHelpers.h"
#include "engine/Log.h"

std::shared_ptr<TableViewExt> TableViewExt::create(Param param) {
    auto list = std::make_shared<TableViewExt>();
    return list->build(std::move(param)) ? list : nullptr;
}

bool TableViewExt::build(Param param) {
    const char* missing = !param.createFunc                        ? "createFunc is nil"
                          : !param.refreshFunc                     ? "refreshFunc is nil"
                          : !param.cellSize && !param.cellSizeFunc ? "cellSize is nil"
                                                                   : nullptr;
    if (missing) {
        logging::warn(missing);
        return false;
    }
    param_ = std::move(param);
    count_ = param_.numFunc ? param_.numFunc() : param_.cellNum;
    lastCellSize_ = param_.cellSize.value_or(Size{});

    const auto table = TableView::create(param_.size, param_.direction);
    table_ = table.get();
    table->setCellSize(lastCellSize_);
    table->source.count = [this] { return count_; };
    if (param_.cellSizeFunc) {
        // The size asked last is kept, and `reArrangeCell` reckons with it for each row added or
        // removed.
        table->source.size = [this](int idx) { return lastCellSize_ = param_.cellSizeFunc(*table_, idx); };
    }
    table->source.cell = [this](int idx) {
        if (auto cell = table_->dequeueCell()) {
            param_.refreshFunc(*cell, idx);
            return cell;
        }
        return param_.createFunc(idx);
    };
    if (param_.touchFunc) {
        table->source.touched = param_.touchFunc;
        table->scrolled = param_.scrollFunc;
    }
    addChild(table);
    table->reloadData();
    return true;
}

void TableViewExt::reloadData() {
    // With `numFunc`, a count set by `resetCellNum` or `reArrangeCell` lasts only until this call.
    if (param_.numFunc) count_ = param_.numFunc();
    table_->reloadData();
}

void TableViewExt::resetListByNumChange(int num) {
    if (num == count_) reArrangeCell(num);
    else resetCellNum(num, false, false);
}

void TableViewExt::resetCellNum(int num, bool keepOffset, bool isArrange) {
    // `isArrange` wins over `keepOffset`, which counts only when `isArrange` is false.
    if (isArrange) {
        reArrangeCell(num);
        return;
    }
    const Vec2 offset = getContentOffset();
    count_ = num;
    table_->reloadData();
    if (keepOffset) setContentOffset(offset);
}

void TableViewExt::reArrangeCell(int num) {
    Vec2 offset = getContentOffset();
    // The shift makes up for the change in height: from 10 to 12 rows of 50, an offset of -300
    // becomes -400. It needs the old `count_`, so it comes before the new one is stored.
    if (getDirection() == Direction::Vertical) offset.y += lastCellSize_.height * (count_ - num);
    else offset.x -= lastCellSize_.width * (count_ - num);
    count_ = num;
    table_->reloadData();
    setContentOffset(offset);
}

void TableViewExt::checkOffsetRange() { checkTableViewOffsetRange(table_); }
