#include "game/role/Stars.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

void fillStars(Node& stars, int full) {
    for (int i = 0; i < kStars; ++i) {
        auto* star = dynamic_cast<Sprite*>(stars.getChildByTag(i));
        if (!star) continue;
        star->stopAllActions();
        star->setOpacity(255);
        star->setFrame(CCLoadSprite::loadResource(i < full ? "icon_xingxing01.png" : "icon_xingxing02.png"));
    }
}
