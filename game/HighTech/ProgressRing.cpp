#include "game/HighTech/ProgressRing.h"

#include <cmath>
#include <numbers>

#include "engine/CutOut.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"

ProgressRing* ProgressRing::addTo(Node& parent) {
    const auto ring = std::make_shared<ProgressRing>();
    ring->whole_ = CCLoadSprite::loadResource("hightech_jindutiao_quan.png");
    // Pictures are turned back on a mirrored screen, but the arc begins where its node is turned to there.
    ring->setFlippedX(CCCommonUtilsForLua::isFlip());
    ring->setShare(1);
    parent.addChild(ring);
    return ring.get();
}

void ProgressRing::setShare(double share) {
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    /// The whole arc is this much of a circle, clockwise from the top.
    constexpr float kArc = 0.56F;
    const float end = static_cast<float>(share) * kArc * kTurn;
    setVisible(whole_ && end > 0);
    if (!isVisible()) return;
    setFrame(cutOut(*whole_, [end](Vec2 place) {
        const float angle = std::atan2(place.x, place.y);
        return (end - (angle < 0 ? angle + kTurn : angle)) * std::hypot(place.x, place.y) + 0.5F;
    }));
}
