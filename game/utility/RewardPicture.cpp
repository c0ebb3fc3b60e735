#include "game/utility/RewardPicture.h"

#include "CommonLib/Format.h"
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

void addRewardPicture(Node& parent, const RewardEntry& reward, const PictureSizes& sizes) {
    if (!reward.isItem()) {
        if (sizes.other <= 0) return;
        LibaoCommonFunc::createRewardItemTouchNode(reward, {.iconNode = &parent, .iconSize = sizes.other}, false);
        return;
    }
    if (reward.id.empty()) return;
    if (sizes.frame > 0) addPicture(parent, CCLoadSprite::createSprite("icon_kuang.png"), sizes.frame);
    const int color = static_cast<int>(tonumber(CCCommonUtilsForLua::getPropById(reward.id, "color")));
    addPicture(parent, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)), sizes.item);
    addPicture(parent, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(reward.id)), sizes.item);
}

std::string rewardItemName(const RewardEntry& reward) {
    return reward.isItem() ? LibaoCommonFunc::itemName(reward.id) : std::string();
}
