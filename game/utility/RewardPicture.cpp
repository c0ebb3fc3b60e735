#include "game/utility/RewardPicture.h"

#include "engine/Sprite.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/RewardController.h"

void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size) {
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    const Size room = parent.getContentSize();
    picture->setPosition(room.width / 2, room.height / 2);
    parent.addChild(picture);
}

void addOnGround(Node& parent, int color, float groundSize, const std::shared_ptr<Sprite>& picture, float size) {
    addPicture(parent, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)), groundSize);
    addPicture(parent, picture, size);
}

void showRewardPicture(Node& place, const RewardEntry& reward, const RewardSizes& sizes) {
    place.removeAllChildren();
    const bool isItem = reward.isItem();
    if (isItem && reward.id.empty()) return;
    if (isItem && sizes.frame > 0) addPicture(place, CCLoadSprite::createSprite("icon_kuang.png"), sizes.frame);
    const auto sheet = reward.type == R_EQUIP ? CCLoadSpriteType_EQUIP : CCLoadSpriteType_GOODS;
    const float size = isItem ? sizes.icon : sizes.amount;
    const auto picture = size <= 0 ? nullptr
                         : isItem
                             ? CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(reward.id), sheet)
                             : CCLoadSprite::createSprite(RewardController::getPicByType(reward.type, reward.count));
    const int color =
        isItem ? Value(CCCommonUtilsForLua::getPropById(reward.id, "color")).integer() : sizes.amountColor;
    if (color >= 0 && sizes.ground > 0) addOnGround(place, color, sizes.ground, picture, size);
    else addPicture(place, picture, size);
}

std::string rewardName(const RewardEntry& reward) {
    if (!reward.isItem()) return RewardController::getNameByType(reward.type, reward.count);
    return reward.id.empty() ? "" : LibaoCommonFunc::itemName(reward.id);
}
