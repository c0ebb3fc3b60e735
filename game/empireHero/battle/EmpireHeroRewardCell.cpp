#include "game/empireHero/battle/EmpireHeroRewardCell.h"

#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"

void BattleItemCell::refreshCell(const Row& row) {
    constexpr float kIcon = 70;
    LibaoCommonFunc::createRewardItemTouchNode(
        row.item, {.iconNode = ui->m_iconNode, .iconSize = kIcon, .touchParentNode = row.list, .isTipInList = true});
    ui->m_countLabel->setString(row.item.count.number() == 0 ? "" : "X" + row.item.count.text());
}

std::vector<BattleItemCell::Row> battleItems(const std::vector<RewardEntry>& items, Node* list) {
    std::vector<BattleItemCell::Row> rows;
    for (const RewardEntry& item : items) rows.push_back({item, list});
    return rows;
}
