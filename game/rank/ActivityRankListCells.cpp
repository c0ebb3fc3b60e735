/*
 * Fills the rows of an event's two tables from plain row data: a player with his place, name and
 * value, or else a heading or one reward of a band of places.
 */
#include "game/rank/ActivityRankListCells.h"

#include "CommonLib/Lang.h"
#include "game/rank/RankPlace.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/ResourceType.h"

void ActivityRankListRankCell::refreshCell(const Row& row, int idx) {
    // Rows count from 0 and places from 1, so row 0 shows place 1.
    showPlace(*ui, idx + 1, false);
    ui->m_sprBG4->setVisible(row.isOwn);
    ui->m_numLabel->setString("");
    ui->m_text1->setString(row.name);
    ui->m_text2->setString(row.about);
    ui->m_text3->setString(row.value);
}

void ActivityRankListRewardCell::refreshCell(const Row& row) {
    constexpr float kIcon = 50, kReach = 14.14F;
    const bool isTitle = !row.reward;
    ui->m_subTitleNode->setVisible(isTitle);
    ui->m_itemNode->setVisible(!isTitle);
    std::optional<ItemTip> tip;
    if (!isTitle && row.reward->type == R_GOODS) {
        tip = goodsTip(row.reward->id);
        tip->reach = kReach;
    }
    // Set for headings too, with nothing in it, so that a cell which showed goods before loses
    // their tip.
    setItemTip(*this, std::move(tip));
    if (isTitle) return ui->m_subTitleLabel->setString(getLang("165225", row.title));
    LibaoCommonFunc::createItemInfoShow(
        *row.reward,
        {.iconNode = ui->m_iconNode, .iconSize = kIcon, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
}
