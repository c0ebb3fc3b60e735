/*
 * Lays out a row of empty stars and over them the same row of bright ones inside a clipping node,
 * so that showing progress is only a matter of that node's width.
 */
#include "game/alliance/StarBar.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "host/CommonNodes.h"

namespace {

void addStars(Node& to, int stars, float side, float step, bool isBright) {
    for (int i = 0; i < stars; ++i) {
        const auto star = Sprite::create(isBright ? "hero_star.png" : "hero_star_empty.png");
        CCCommonUtilsForLua::setSpriteMaxSize(star.get(), side, true);
        star->setPosition((static_cast<float>(i) + 0.5F) * step, side / 2);
        to.addChild(star);
    }
}

}  // namespace

std::shared_ptr<StarBar> StarBar::create(int stars, float starSize, float step) {
    auto bar = std::make_shared<StarBar>();
    constexpr int kMost = 50;
    bar->stars_ = std::clamp(stars, 0, kMost);
    bar->side_ = starSize;
    bar->step_ = step > 0 ? step : starSize;
    bar->setContentSize(static_cast<float>(bar->stars_) * bar->step_, starSize);
    bar->setAnchorPoint(0.5F, 0.5F);
    addStars(*bar, bar->stars_, starSize, bar->step_, false);
    const NodePtr won = Node::create();
    won->setClipping(true);
    addStars(*won, bar->stars_, starSize, bar->step_, true);
    bar->won_ = won.get();
    bar->addChild(won);
    bar->setProgress(1, 0);
    return bar;
}

void StarBar::setProgress(int star, float share) {
    const auto before = static_cast<float>(std::clamp(star, 1, std::max(1, stars_)) - 1);
    // With side 20 and step 30, star 3 half won gives 2 * 30 + 5 + 10 = 75, the middle of the
    // third star, since the stars are centred in their steps.
    won_->setContentSize(before * step_ + (step_ - side_) / 2 + std::clamp(share, 0.0F, 1.0F) * side_, side_);
}
