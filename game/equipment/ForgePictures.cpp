#include "game/equipment/ForgePictures.h"

#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

void showForgeItem(Node& node, int itemId, float size, bool isGray) {
    node.removeAllChildren();
    if (itemId == 0) return;
    const int color = static_cast<int>(tonumber(CCCommonUtilsForLua::getPropById(itemId, "color")));
    for (const std::string& frame :
         {CCCommonUtilsForLua::getToolBgByColor(color), CCCommonUtilsForLua::getIcon(itemId)}) {
        const auto picture = CCLoadSprite::createSprite(frame, CCLoadSpriteType_GOODS);
        CCCommonUtilsForLua::setSpriteGray(picture.get(), isGray);
        addPicture(node, picture, size);
    }
}
