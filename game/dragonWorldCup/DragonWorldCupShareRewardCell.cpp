#include "game/dragonWorldCup/DragonWorldCupShareRewardCell.h"

#include "CommonLib/Format.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/RewardController.h"
#include "host/ToolController.h"

namespace {

constexpr int kUsual = 2, kRare = 5;

int colorOf(const RewardEntry& reward) {
    switch (reward.type) {
        case R_GOODS: {
            const ToolInfo item = ToolController::getToolInfoByIdForLua(reward.id);
            return item ? item.get<int>("color") : kUsual;
        }
        case R_EFFECT:
        case R_CRYSTAL:
        case R_WIN_POINT:
        case R_GOLD:
        case R_DRAGON_MODEL:
        case R_DRAGON_RING: return kRare;
        default: return kUsual;
    }
}

std::string pictureOf(const RewardEntry& reward) {
    if (reward.type == R_EFFECT) return CCCommonUtilsForLua::getICon(reward.count.text());
    return reward.isItem() ? RewardController::getPicByType(reward.type, reward.id)
                           : RewardController::getPicByType(reward.type, reward.count.integer());
}

}  // namespace

std::shared_ptr<DragonWorldCupShareRewardCell> DragonWorldCupShareRewardCell::create(int) {
    auto cell = std::make_shared<DragonWorldCupShareRewardCell>();
    return DragonWorldCupShareCell_ui::create(*cell) ? cell : nullptr;
}

void DragonWorldCupShareRewardCell::refreshCell(const RewardEntry& reward, int) {
    constexpr float kGround = 84;
    ui->m_colorBg->setFrame(CCLoadSprite::loadResource(CCCommonUtilsForLua::getToolBgByColor(colorOf(reward))));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_colorBg, kGround, true);
    ui->m_picNode->removeAllChildren();
    addPicture(*ui->m_picNode, CCLoadSprite::createSprite(pictureOf(reward)), ui->m_picNode->getContentSize().width);
    ui->m_numLabel->setString(reward.type == R_EFFECT ? "" : "X" + CC_CMDITOA(reward.count));
}
