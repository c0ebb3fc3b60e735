/*
 * Covers a node with copies of one strip, stacked from the top down, and sets the node's colour as
 * their tint.
 */
#include "game/utility/TintedGround.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

void showTintedGround(Node& ground, Color3 tint) {
    ground.removeAllChildren();
    ground.setColor(tint);
    for (float y = ground.getContentSize().height; y > 0;) {
        const auto strip = CCLoadSprite::createSprite("UI_UseSkill_picture_blackwhite.png");
        // A strip without height would never lower `y`, and the loop would not end.
        if (!strip || strip->getContentSize().height <= 0) break;
        strip->setAnchorPoint(0, 1);
        strip->setPosition(0, y);
        y -= strip->getContentSize().height;
        ground.addChild(strip);
    }
}
