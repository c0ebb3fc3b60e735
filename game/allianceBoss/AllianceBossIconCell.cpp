/*
 * Fills the cells of the strip of boss kinds, shared by the boss screen and the rankings.
 * `rowsFor` makes the rows, and `refreshCell` draws one, covering a kind that is closed today.
 */
#include "game/allianceBoss/AllianceBossIconCell.h"

#include "engine/Label.h"
#include "game/allianceBoss/AllianceBossController.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

void AllianceBossIconCell::refreshCell(const BossGroupRow& row) {
    const AllianceBossGroup group(row.groupId);
    ui->m_draIconNode->removeAllChildren();
    addPicture(*ui->m_draIconNode, CCLoadSprite::createSprite(group.getIconStr()), row.icon);
    ui->m_darNameLabel->setString(group.getName());
    ui->m_lightSprite->setVisible(row.isChosen);
    ui->m_coverSprite->setVisible(!group.isOpenToday());
    ui->m_noLabel->setVisible(!group.isOpenToday());
}

// Rows keep the order of `groups()`, since both screens turn a touched cell's index back into a
// group with it.
std::vector<BossGroupRow> AllianceBossIconCell::rowsFor(const std::string& chosen, float icon) {
    std::vector<BossGroupRow> rows;
    for (const AllianceBossGroup& group : allianceBosses().groups()) {
        rows.push_back({group.id, group.id == chosen, icon});
    }
    return rows;
}
