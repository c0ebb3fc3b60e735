/*
 * Turns configured prize texts into flat rows and shows one row in a cell: a title, a prize or a
 * closing line, told apart by which fields are filled.
 */
#include "game/utility/PrizeCell.h"

#include "CommonLib/Tables.h"
#include "PrizeCell_ui.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

std::vector<PrizeRow> prizeRows(const std::vector<PrizeSection>& sections) {
    std::vector<PrizeRow> rows;
    for (const PrizeSection& section : sections) {
        // One missing field empties the whole list, also the sections already read.
        if (!section.prizes) return {};
        rows.push_back({section.title});
        for (const std::string& entry : splitString(section.prizes.text(), "|")) {
            // "100;5|101" gives one row, item 100 with count 5; the entry without a count is
            // skipped.
            if (const auto fields = splitString(entry, ";"); fields.size() >= 2)
                rows.push_back({{}, fields[0], fields[1]});
        }
    }
    return rows;
}

std::shared_ptr<PrizeCell> PrizeCell::create(int) {
    auto cell = std::make_shared<PrizeCell>();
    return PrizeCell_ui::create(*cell) ? cell : nullptr;
}

void PrizeCell::refreshCell(const PrizeRow& row, int) {
    ui->m_titleLabel->setString(row.title);
    ui->m_closingLabel->setString(row.closing);
    ui->m_prizeNode->setVisible(!row.item.empty());
    if (row.item.empty()) return;
    // A cell may be filled again for another row, so the old icon has to go first.
    ui->m_iconNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(row.item, ui->m_iconNode, ui->m_iconNode->getContentSize());
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(row.item));
    ui->m_countLabel->setString("x" + row.count);
}
