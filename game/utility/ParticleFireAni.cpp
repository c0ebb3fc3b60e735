/*
 * Builds a fire from an almost unseen tap area, lasting flames and a node for flares. A touch
 * first has to pass the rest period in onTouchBegan; onTap then checks the place and either puts
 * the flames out or feeds them.
 */
#include "game/utility/ParticleFireAni.h"

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Random.h"
#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr Size kTapArea{120, 120};
constexpr double kRestSeconds = 200;

const ScreenRows screens{
    {"ParticleFireAni",
     [](const Args&) {
         const auto fire = ParticleFireAni::create();
         fire->setPosition(320, 500);
         return fire;
     },
     {},
     Shown::Node},
};

}  // namespace

std::shared_ptr<ParticleFireAni> ParticleFireAni::create() {
    auto fire = std::make_shared<ParticleFireAni>();
    const auto add = [&](const NodePtr& node, int zOrder = 0) {
        fire->addChild(node, zOrder);
        return node.get();
    };
    // Without the picture a plain node still marks the area.
    NodePtr area = CCLoadSprite::createScale9Sprite("8999");
    if (!area) area = Node::create();
    area->setContentSize(kTapArea);
    area->setOpacity(2);
    fire->clickNode_ = add(area, -100);
    fire->fire_ = add(Node::create());
    fire->flares_ = add(Node::create());
    addParticles(*fire->fire_, "UiFire_", 4, 1);
    fire->setTouchEnabled(true);
    // What lies below the fire still gets its touches.
    fire->setSwallowsTouches(false);
    return fire;
}

bool ParticleFireAni::onTouchBegan(float, float) {
    const double now = Director::getInstance().now();
    // Each accepted touch starts the 200 seconds anew, even one that misses the fire; refused
    // touches do not prolong them.
    if (!isShown() || (touchedAt_ && now - *touchedAt_ <= kRestSeconds)) return false;
    touchedAt_ = now;
    return true;
}

void ParticleFireAni::onTap(float x, float y) {
    if (!isTouchInside(clickNode_, x, y)) return;
    // Whether the fire burns is read from its children, so there is no flag to keep in step.
    const bool burns = !fire_->getChildren().empty();
    // The first tap on the fire makes it flare up; later ones put a burning fire out about half
    // the time. A fire that is out is lit again by the next accepted tap.
    if (!first_ && burns && randomBelow(2) == 0) {
        fire_->removeAllChildren();
        addParticles(*flares_, "FireFlicker_", 4, 1);
        return;
    }
    first_ = false;
    if (!burns) addParticles(*fire_, "UiFire_", 4, 1);
    addParticles(*flares_, "FireGrow_", 4, 1);
}
