#include "game/dragonWorldCup/DragonWorldCupShareRewardCell.h"

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

std::shared_ptr<DragonWorldCupShareRewardCell> DragonWorldCupShareRewardCell::create(int) {
    auto cell = std::make_shared<DragonWorldCupShareRewardCell>();
    return DragonWorldCupShareCell_ui::create(*cell) ? cell : nullptr;
}

void DragonWorldCupShareRewardCell::refreshCell(const RewardEntry& reward, int) {
    constexpr float kGround = 84;
    const RewardLook look = prizeLook(reward);
    ui->m_colorBg->setFrame(CCLoadSprite::loadResource(CCCommonUtilsForLua::getToolBgByColor(look.color)));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_colorBg, kGround, true);
    ui->m_picNode->removeAllChildren();
    addPicture(*ui->m_picNode, CCLoadSprite::createSprite(look.icon), ui->m_picNode->getContentSize().width);
    ui->m_numLabel->setString(reward.amountText());
}
