#include "game/NewDragon/DragonHeart.h"

#include <algorithm>

#include "engine/Effects.h"
#include "engine/Sprite.h"

std::shared_ptr<DragonHeart> DragonHeart::create() {
    auto heart = std::make_shared<DragonHeart>();
    heart->setContentSize(kSize);
    auto clip = Node::create();
    clip->setClipping(true);
    clip->setName("clipNode");
    heart->clipNode_ = clip.get();

    auto full = Sprite::create("dragonHeartFull.png");
    full->setContentSize(kSize);
    full->setAnchorPoint(0.5f, 0);
    full->setPosition(kSize.width / 2, 0);
    clip->addChild(std::move(full));
    auto surface = Node::create();
    surface->setName("intimacyParNode");
    heart->surface_ = surface.get();
    auto line = Sprite::create("dragonHeartLine.png");
    line->setContentSize({kSize.width, 6});
    line->setAnchorPoint(0.5f, 1);
    surface->addChild(std::move(line));
    for (const char* effect : {"DragonHeartUI_0", "DragonHeartUI_1"}) surface->addChild(Particle::create(effect));
    clip->addChild(std::move(surface));
    heart->addChild(std::move(clip));
    return heart;
}

void DragonHeart::show(double friendship, double limit) {
    // Where the heart is too narrow, its surface would stand over.
    constexpr float kLowest = 30, kHighest = 170;
    const float share = limit > 0 ? static_cast<float>(std::clamp(friendship / limit, 0.0, 1.0)) : 0;
    const float height = kSize.height * share;
    clipNode_->setContentSize({kSize.width, height});
    surface_->setPosition(kSize.width / 2, height);
    surface_->setVisible(height >= kLowest && height < kHighest);
}
