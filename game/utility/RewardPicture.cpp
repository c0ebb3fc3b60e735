#include "game/utility/RewardPicture.h"

#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/RewardController.h"

static void addGround(Node& place, int color, float size) {
    if (size > 0) addPicture(place, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)), size);
}

void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size) {
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    const Size room = parent.getContentSize();
    picture->setPosition(room.width / 2, room.height / 2);
    parent.addChild(picture);
}

void showRewardPicture(Node& place, const RewardEntry& reward, const RewardSizes& sizes) {
    place.removeAllChildren();
    if (!reward.isItem()) {
        if (sizes.amountColor >= 0) addGround(place, sizes.amountColor, sizes.ground);
        if (sizes.amount <= 0) return;
        return addPicture(place, CCLoadSprite::createSprite(RewardController::getPicByType(reward.type)), sizes.amount);
    }
    if (reward.id.empty()) return;
    if (sizes.frame > 0) addPicture(place, CCLoadSprite::createSprite("icon_kuang.png"), sizes.frame);
    addGround(place, static_cast<int>(tonumber(CCCommonUtilsForLua::getPropById(reward.id, "color"))), sizes.ground);
    const auto sheet = reward.type == R_EQUIP ? CCLoadSpriteType_EQUIP : CCLoadSpriteType_GOODS;
    addPicture(place, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(reward.id), sheet), sizes.icon);
}

std::string rewardName(const RewardEntry& reward) {
    if (!reward.isItem()) return RewardController::getNameByType(reward.type, 0);
    return reward.id.empty() ? "" : LibaoCommonFunc::itemName(reward.id);
}
