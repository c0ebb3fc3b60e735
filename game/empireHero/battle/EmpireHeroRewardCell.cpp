/*
 * Fills one item of a reward row with its touchable icon and its count, such as "X5", or no text
 * for 0.
 */
#include "game/empireHero/battle/EmpireHeroRewardCell.h"

#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"

void BattleItemCell::refreshCell(const Row& item) {
    constexpr float kIcon = 70;
    LibaoCommonFunc::createRewardItemTouchNode(item,
                                               {.iconNode = ui->m_iconNode, .iconSize = kIcon, .isTipInMiddle = true});
    ui->m_countLabel->setString(item.count.number() == 0 ? "" : "X" + item.count.text());
}
