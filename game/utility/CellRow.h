// A list's row of several cells side by side.
#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

#include "Editor/TableViewSmoker.h"
#include "engine/Node.h"

/// `Cell` has a `Row` that its `refreshCell` takes. What the last row lacks stays empty.
template <class Cell, std::size_t columns>
class CellRow : public Layer {
public:
    using Row = std::vector<typename Cell::Row>;

    /// `Self`: a class derived from this one.
    template <class Self = CellRow>
    static std::shared_ptr<Self> create() {
        // `columns` may be 5 at most, as each cell takes its name from here by index.
        static constexpr std::string_view kNames[] = {"column1", "column2", "column3", "column4", "column5"};
        auto row = std::make_shared<Self>();
        float x = 0, height = 0;
        for (std::size_t i = 0; i < columns; ++i) {
            const std::shared_ptr<Cell> cell = TableViewSmoker::createCell<Cell>();
            // One missing cell gives up the whole row, since refreshCell uses every pointer in
            // `cells_` unchecked.
            if (!cell) return nullptr;
            cell->setName(kNames[i]);
            cell->setPosition(x, 0);
            // Widths add up, while the height is the last cell's: three cells 200 wide stand at 0,
            // 200 and 400 in a row 600 wide.
            x += cell->getContentSize().width;
            height = cell->getContentSize().height;
            // A plain pointer is enough, as the row owns the cell as its child.
            row->cells_[i] = cell.get();
            row->addChild(cell);
        }
        row->setContentSize(x, height);
        return row;
    }

    void refreshCell(const Row& row) {
        for (std::size_t i = 0; i < columns; ++i) {
            // A cell without an entry is hidden and keeps its old content.
            cells_[i]->setVisible(i < row.size());
            if (i < row.size()) cells_[i]->refreshCell(row[i]);
        }
    }

    static std::vector<Row> split(const std::vector<typename Cell::Row>& all) {
        std::vector<Row> rows;
        for (std::size_t i = 0; i < all.size(); ++i) {
            // With 3 columns, 7 entries give rows of 3, 3 and 1; an empty list gives no rows.
            if (i % columns == 0) rows.emplace_back();
            rows.back().push_back(all[i]);
        }
        return rows;
    }

private:
    std::array<Cell*, columns> cells_{};
};
