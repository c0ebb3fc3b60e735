#include "game/empireHero/battle/EmpireHeroRewardCell.h"

#include "CommonLib/Screens.h"
#include "engine/Label.h"

std::shared_ptr<BattleItemCell> BattleItemCell::create(int) {
    auto cell = std::make_shared<BattleItemCell>();
    return BattleItemCell_ui::create(*cell) ? cell : nullptr;
}

void BattleItemCell::refreshCell(const ItemData& item, int) {
    const ItemData shown{.itemId = item.itemId, .num = item.num.number() == 0 ? Value() : item.num};
    LibaoCommonFunc::createItemInfoShow(shown, {.iconNode = ui->m_iconNode,
                                                .iconSize = ui->m_iconNode->getContentSize().width,
                                                .numLabel = ui->m_countLabel,
                                                .beTouch = true});
}
