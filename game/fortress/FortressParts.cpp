/*
 * Draws the parts that several screens of the expedition share, into nodes that the caller owns
 * and passes in. A kingdom's side is filled from one record, its flag through the same function
 * that other screens call alone.
 */
#include "game/fortress/FortressParts.h"

#include <algorithm>

#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

void fortressParts::showFlag(Node* place, const std::string& banner, float size, FlagName flagOf) {
    place->removeAllChildren();
    // An empty banner becomes "UN", which plainFlag turns into "UN.png". Without such a picture
    // the place stays empty.
    const auto flag = CCLoadSprite::createSprite(flagOf(banner.empty() ? "UN" : banner));
    if (!flag) return;
    CCCommonUtilsForLua::setSpriteMaxSize(flag.get(), size, true);
    place->addChild(flag);
}

void fortressParts::addGifts(Node& head, Vec2 place) {
    for (const char* effect : {"Gift_1", "Gift_2"}) {
        addParticle(head, effect, place);
    }
}

void fortressParts::showKingdom(const FortressKingdom& kingdom, const Side& side, FlagName flagOf) {
    constexpr float kFlag = 94;
    constexpr double kFullBar = 1e9;
    showFlag(side.flag, kingdom.banner, kFlag, flagOf);
    side.name->setString(kingdom.name);
    side.score->setString(CC_ITOA_K(kingdom.score));
    side.points->setString(CC_CMDITOA(kingdom.score));
    // The bar is full at a billion points: 250 million give 25 percent, and more than a billion
    // stays at 100.
    side.bar->setPercentage(static_cast<float>(std::clamp(kingdom.score / kFullBar, 0.0, 1.0) * 100));
}
