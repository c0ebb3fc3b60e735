#include "game/empireHero/battle/EmpireHeroRewardCell.h"

#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"

std::shared_ptr<BattleItemCell> BattleItemCell::create(int) {
    auto cell = std::make_shared<BattleItemCell>();
    return BattleItemCell_ui::create(*cell) ? cell : nullptr;
}

void BattleItemCell::refreshCell(const Row& item, int) {
    constexpr float kIcon = 70;
    LibaoCommonFunc::createRewardItemTouchNode(item,
                                               {.iconNode = ui->m_iconNode, .iconSize = kIcon, .isTipInMiddle = true});
    ui->m_countLabel->setString(item.count.number() == 0 ? "" : "X" + item.count.text());
}
