/*
 * Shows friendship by clipping: the full picture stands still inside a node whose height grows, so
 * more of it appears from the foot up. `addTo` builds the picture and the edge that rides on the
 * fill, and `show` then only changes the height and moves or hides the edge.
 */
#include "game/NewDragon/DragonHeart.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr Size kHeart{240, 204};

}  // namespace

DragonHeart* DragonHeart::addTo(Node& frame) {
    const auto heart = std::make_shared<DragonHeart>();
    heart->setContentSize(kHeart.width, 0);
    heart->setAnchorPoint(0.5F, 0);
    heart->setClipping(true);
    heart->setPosition(frame.getContentSize().width / 2, 0);
    if (const auto full = CCLoadSprite::createSprite("dragonHeartFull.png")) {
        full->setAnchorPoint(0.5F, 0);
        full->setPosition(kHeart.width / 2, 0);
        full->setScale(1.5F);
        heart->addChild(full);
    }
    const auto edge = Node::create();
    edge->setPositionX(kHeart.width / 2);
    if (const auto line = CCLoadSprite::createSprite("dragonHeartLine.png")) {
        line->setAnchorPoint(0.5F, 1);
        edge->addChild(line);
    }
    for (const char* name : {"DragonHeartUI_0", "DragonHeartUI_1"}) {
        addParticle(*edge, name);
    }
    // The child list owns the edge; this pointer only borrows it.
    heart->edge_ = edge.get();
    heart->addChild(edge);
    frame.addChild(heart);
    return heart.get();
}

void DragonHeart::show(double friendship, double limit) {
    constexpr float kLowest = 30;
    constexpr float kHighest = 170;
    // 50 of 200 gives 0.25 and a height of 51; a limit of 0 gives an empty heart instead of a
    // division by zero.
    const float share = limit > 0 ? static_cast<float>(std::clamp(friendship / limit, 0.0, 1.0)) : 0;
    const float height = kHeart.height * share;
    setContentSize(kHeart.width, height);
    edge_->setPositionY(height);
    edge_->setVisible(height >= kLowest && height < kHighest);
}
