#include "game/utility/LoadingMark.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

void LoadingMark::show(const Node& list) {
    constexpr int kOnTop = 1000000;
    constexpr float kSeconds = 0.5F, kTurns = 720;
    // A refusal leaves nobody to hide it.
    constexpr int kPatience = 20;
    hide();
    const auto spinner = CCLoadSprite::createSprite("loading_1.png");
    if (!spinner) return;
    const Rect area = list.getBoundingBox();
    spinner->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    spinner->runAction(
        actions::sequence({actions::repeat(actions::rotateBy(kSeconds, kTurns), kPatience), actions::removeSelf()}));
    list.getParent()->addChild(spinner, kOnTop);
    spinner_ = spinner;
}

void LoadingMark::hide() {
    if (const auto spinner = spinner_.lock()) spinner->removeFromParent();
    spinner_.reset();
}
