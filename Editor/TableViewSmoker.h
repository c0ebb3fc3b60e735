// Fills the lists of a layout: one cell class a list, one row a cell.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/ScrollView.h"

class ScreenBinding;

/// A list of a binding.
struct TableRecord {
    Size cellSize;
    /// The preview count of the layout, then the number of rows at each refresh.
    int cellNumber = 0;
    /// Makes or reuses the cell of a row; empty until there are rows.
    std::function<std::shared_ptr<TableViewCell>(int idx)> cell;
};

class TableViewSmoker {
public:
    /// Makes `table` a list of the binding, with cells as large as the layout `cellResName`.
    static void createView(ScreenBinding& ui, TableView& table, std::string_view cellResName, int cellNumber = 0);

    /// Shows a `Cell` for each row: its `refreshCell(row)` or `refreshCell(row, idx)` fills it, again whenever it is
    /// reused. Rows are anything with a size and an index; a shared pointer to them stays the caller's list.
    /// Where rows differ, `Cell::sizeOf(row)` says how large one is, or the screen's `cellSizeForTable`.
    /// The list starts at its first row unless it `stays` where it is.
    template <class Cell, class Rows>
    static void refreshTableView(ScreenBinding& ui, TableView* table, Rows rows, bool stays = false) {
        if constexpr (requires { *rows; }) {
            if (!rows) return refresh(ui, table, 0, {}, {}, stays);
            std::function<Size(int)> size;
            if constexpr (requires { Cell::sizeOf((*rows)[0]); }) {
                size = [rows](int idx) { return Cell::sizeOf((*rows)[idx]); };
            }
            const auto cell = [table, rows](int idx) { return fillCell<Cell>(*table, *rows, idx); };
            refresh(ui, table, static_cast<int>(rows->size()), cell, std::move(size), stays);
        } else {
            refreshTableView<Cell>(ui, table, std::make_shared<Rows>(std::move(rows)), stays);
        }
    }

    /// As the cell's own `create` makes it; one without is loaded with the layout that its `ui` names. Nothing when that
    /// fails.
    template <class Cell>
    static std::shared_ptr<Cell> createCell() {
        if constexpr (requires { std::shared_ptr<Cell>(Cell::create()); }) {
            return Cell::create();
        } else {
            const auto cell = std::make_shared<Cell>();
            return decltype(cell->ui)::element_type::create(*cell) ? cell : nullptr;
        }
    }

    /// A cell that isn't a table view cell itself is the only child of one.
    template <class Cell>
    static std::shared_ptr<TableViewCell> holderOf(const std::shared_ptr<Cell>& cell) {
        if constexpr (std::is_base_of_v<TableViewCell, Cell>) {
            return cell;
        } else {
            auto holder = TableViewCell::create();
            holder->setContentSize(cell->getContentSize());
            holder->addChild(cell);
            return holder;
        }
    }
    template <class Cell>
    static Cell* contentOf(TableViewCell* holder) {
        if constexpr (std::is_base_of_v<TableViewCell, Cell>) return dynamic_cast<Cell*>(holder);
        else if (!holder || holder->getChildren().empty()) return nullptr;
        else return dynamic_cast<Cell*>(holder->getChildren().front().get());
    }

private:
    static void refresh(ScreenBinding& ui, TableView* table, int count,
                        std::function<std::shared_ptr<TableViewCell>(int)> cell, std::function<Size(int)> size,
                        bool stays);
    static void reportNoCell(const TableView& table);

    template <class Cell, class Rows>
    static std::shared_ptr<TableViewCell> fillCell(TableView& table, Rows& rows, int idx) {
        if (idx >= static_cast<int>(rows.size())) return nullptr;
        std::shared_ptr<TableViewCell> holder = table.dequeueCell();
        Cell* cell = contentOf<Cell>(holder.get());
        if (!cell) {
            const std::shared_ptr<Cell> made = createCell<Cell>();
            if (!made) {
                reportNoCell(table);
                return nullptr;
            }
            cell = made.get();
            holder = holderOf(made);
        }
        auto&& row = rows[idx];
        if constexpr (requires { cell->refreshCell(row, idx); }) cell->refreshCell(row, idx);
        else cell->refreshCell(row);
        return holder;
    }
};
