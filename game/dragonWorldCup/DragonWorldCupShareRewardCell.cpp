/*
 * Fills a tile from the look that prizeLook gives for a reward: the ground by its colour, the icon
 * and the amount.
 */
#include "game/dragonWorldCup/DragonWorldCupShareRewardCell.h"

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"

void DragonWorldCupShareRewardCell::refreshCell(const RewardEntry& reward) {
    const RewardLook look = prizeLook(reward);
    ui->m_colorBg->setFrame(CCLoadSprite::loadResource(CCCommonUtilsForLua::getToolBgByColor(look.color)));
    // A tile may be filled again for another reward; without this the icons would pile up.
    ui->m_picNode->removeAllChildren();
    ui->m_picNode->addChild(CCLoadSprite::createSprite(look.icon));
    ui->m_numLabel->setString(reward.amountText());
}
