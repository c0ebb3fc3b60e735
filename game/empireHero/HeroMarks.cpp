#include "game/empireHero/HeroMarks.h"

#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

void showHeroStars(Node* row, int stars, float apart) {
    constexpr float kStar = 18;
    row->removeAllChildren();
    for (int i = 0; i < stars; ++i) {
        const auto star = CCLoadSprite::createSprite("n_icon_xingji.png");
        if (!star) return;
        CCCommonUtilsForLua::setSpriteMaxSize(star.get(), kStar, true);
        star->setPosition((static_cast<float>(i) - static_cast<float>(stars - 1) / 2) * apart, 0);
        row->addChild(star);
    }
}

void showSkillIconIn(Node* holder, const std::string& frame) {
    constexpr float kIcon = 74;
    holder->removeAllChildren();
    const auto icon = EmpireHeroManager::showSkillIcon(frame);
    if (!icon) return;
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
    holder->addChild(icon);
}
