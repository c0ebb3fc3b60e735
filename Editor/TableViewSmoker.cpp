/*
 * Links a layout's lists to the rows that screens give them. createView stores a record in the
 * binding's tvDict and installs table callbacks that share it; refresh finds that record, replaces
 * its row count and cell maker, and makes the table read them again. A table must therefore go
 * through createView before its first refresh.
 */
#include "Editor/TableViewSmoker.h"

#include "CommonLib/debug.h"
#include "Editor/ScreenBinding.h"
#include "engine/Layout.h"

void TableViewSmoker::createView(ScreenBinding& ui, TableView& table, std::string_view cellResName, int cellNumber) {
    const auto record = std::make_shared<TableRecord>();
    if (!cellResName.empty()) {
        if (const LoadedLayout cell = loadLayout(cellResName)) record->cellSize = cell.root->getContentSize();
    }
    record->cellNumber = cellNumber;
    ui.tvDict[&table] = record;

    table.setCellSize(record->cellSize);
    table.source = {};
    // Without a cell maker there are no rows: a preview count of 5 still gives 0 until the first
    // refresh.
    table.source.count = [record] { return record->cell ? record->cellNumber : 0; };
    table.source.cell = [record](int idx) {
        return record->cell && idx < record->cellNumber ? record->cell(idx) : nullptr;
    };
    const OwnerMethods* methods = ui.ownerMethods;
    if (!methods) return;
    TableView* const list = &table;
    if (methods->cellSizeForTable) {
        // The screen is held weakly, so the table doesn't keep it alive; once it is gone, the
        // layout's cell size answers.
        table.source.size = [owner = ui.owner, methods, list, record](int idx) {
            const NodePtr alive = owner.lock();
            return alive ? methods->cellSizeForTable(*alive, list, idx) : record->cellSize;
        };
    }
    if (methods->tableCellTouched) {
        table.source.touched = [owner = ui.owner, methods, list](TableViewCell& cell) {
            if (const NodePtr alive = owner.lock()) methods->tableCellTouched(*alive, list, &cell);
        };
    }
}

void TableViewSmoker::refresh(ScreenBinding& ui, TableView* table, int count,
                              std::function<std::shared_ptr<TableViewCell>(int)> cell, std::function<Size(int)> size,
                              bool stays) {
    const auto* found = findIn(ui.tvDict, table);
    if (!found) {
        MyPrint("TableViewSmoker:refreshTableView error! tvp is nil! name=", table ? table->getName() : "");
        return;
    }
    (*found)->cellNumber = count;
    (*found)->cell = std::move(cell);
    // An empty size function is assigned too, so sizes from an earlier refresh don't linger.
    if (!(ui.ownerMethods && ui.ownerMethods->cellSizeForTable)) table->source.size = std::move(size);
    if (stays) table->refreshData();
    else table->reloadData();
}

void TableViewSmoker::reportNoCell(const TableView& table) {
    MyPrint("TableViewSmoker:createCell error! filePath=", table.getName());
}
