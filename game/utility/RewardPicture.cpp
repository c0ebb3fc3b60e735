/*
 * Scales sprites to a size, centres them in the parent's content size and adds them as children,
 * skipping a null picture. addOnGround adds the ground first, so the picture is drawn over it.
 */
#include "game/utility/RewardPicture.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size, bool grows) {
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, grows);
    const Size room = parent.getContentSize();
    picture->setPosition(room.width / 2, room.height / 2);
    parent.addChild(picture);
}

void addOnGround(Node& parent, int color, float groundSize, const std::shared_ptr<Sprite>& picture, float size) {
    addPicture(parent, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)), groundSize);
    addPicture(parent, picture, size);
}

void addPictureAcross(Node& parent, const std::shared_ptr<Sprite>& picture) {
    constexpr float kSpeck = 10;
    if (!picture || picture->getContentSize().width <= kSpeck) return;
    const float width = parent.getContentSize().width;
    addPicture(parent, picture, width);
    // Replaces the scale addPicture has just set, so that height no longer counts: 200 points wide
    // in a parent of 300 gives 1.5.
    picture->setScale(width / picture->getContentSize().width);
}
