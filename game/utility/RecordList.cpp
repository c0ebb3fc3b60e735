/*
 * Builds a cell for one record and fills it from a row.
 */
#include "game/utility/RecordList.h"

#include "engine/Control.h"
#include "host/CommonNodes.h"

std::shared_ptr<RecordCell> RecordCell::create(int) {
    auto cell = std::make_shared<RecordCell>();
    return RecordCell_ui::create(*cell) ? cell : nullptr;
}

void RecordCell::refreshCell(const RecordRow& row, int) {
    // Kept as a copy, because `onActionClick` runs its `press` later.
    row_ = row;
    ui->m_nameLabel->setString(row.name);
    ui->m_detailLabel->setString(row.detail);
    ui->m_actionBtn->setVisible(!row.button.empty());
    CCCommonUtilsForLua::setButtonTitle(ui->m_actionBtn, row.button);
}
