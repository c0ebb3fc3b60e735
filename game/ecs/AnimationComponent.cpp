#include "game/ecs/AnimationComponent.h"

#include <cmath>
#include <filesystem>
#include <numbers>

#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "game/ecs/HeroConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

/// An arrow leaves the bow at the height of the chest.
constexpr Vec2 kBow{-55, 80};
constexpr float kChest = 75;
constexpr float kDraws = 0.22f;

void shoot(Node& seat, const std::string& arrow, Vec2 target) {
    const Vec2 end = target + Vec2{0, kChest}, way = end - kBow;
    const auto flying = Sprite::create(arrow);
    flying->setScale(0.75f);
    flying->setPosition(kBow);
    // It is drawn pointing to the left.
    flying->setRotation(std::atan2(way.y, -way.x) * 180 / std::numbers::pi_v<float>);
    flying->setVisible(false);
    seat.addChild(flying, 1);
    flying->runAction(actions::sequence(
        {actions::delay(kDraws), actions::show(), actions::moveTo(kBlowLands - kDraws, end), actions::removeSelf()}));
}

void runUp(Node& fighter, Vec2 target) {
    constexpr Vec2 kApart{120, 0};
    constexpr float kRun = 0.3f, kStay = 0.28f;
    fighter.stopAllActions();
    fighter.setPosition(0, 0);
    fighter.runAction(actions::sequence({actions::easeIn(actions::moveTo(kRun, target + kApart)), actions::delay(kStay),
                                         actions::easeOut(actions::moveTo(kRun, {0, 0}))}));
}

/// A light on whom the blow hits, and the sweep of the blade that did it.
void flash(Node& seat, const char* picture, float size) {
    constexpr float kGrows = 0.08f, kFades = 0.2f;
    const auto light = Sprite::create(picture);
    light->setPosition(0, kChest);
    light->setScale(size / 3);
    light->setVisible(false);
    seat.addChild(light, 2);
    light->runAction(
        actions::sequence({actions::delay(kBlowLands - kGrows / 2), actions::show(), actions::scaleTo(kGrows, size),
                           actions::fadeOut(kFades), actions::removeSelf()}));
}

}  // namespace

void AnimationComponent::bindNode(Node* seat) { m_pNode = ref(seat); }

bool AnimationComponent::createSpine(const std::string& json, const std::string& atlas) {
    const NodePtr seat = m_pNode.lock();
    if (!seat || !files::findArt(json) || !files::findArt(atlas)) return false;
    const auto spine = std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(json, atlas));
    if (!spine) return false;
    seat->addChild(spine);
    m_animation = spine;
    constexpr float kUnderFeet = 0.6f;
    const auto shadow = Sprite::create("shadow_oval.png");
    shadow->setScale(kUnderFeet);
    shadow->setOpacity(170);
    spine->addChild(shadow, -1);
    shadow_ = shadow;
    const std::string arrow = std::filesystem::path(atlas).stem().string() + "_arrow.png";
    if (SpriteFrameCache::getInstance().has(arrow)) arrow_ = arrow;
    // The fighter may have been replaced when a pass ends: only his id is kept.
    spine->passed = [id = getEntityId()](const std::string& animation) {
        CCSafeNotificationCenter::postNotification(Msg_Animation_Play_End, Array{animation, id});
    };
    return true;
}

void AnimationComponent::playAnimation(std::string_view status, bool loop) {
    m_eStatus = status;
    const auto spine = m_animation.lock();
    if (!spine) return;
    const float seconds = spine->setAnimation(0, m_eStatus, loop);
    const NodePtr shadow = shadow_.lock();
    if (shadow && status == enumAnimationStatus::dead) shadow->runAction(actions::fadeOut(seconds));
}

void AnimationComponent::reach(const AnimationComponent& target) const {
    const auto fighter = m_animation.lock();
    const NodePtr seat = m_pNode.lock(), targetSeat = target.m_pNode.lock();
    if (!fighter || !seat || !targetSeat) return;
    const Vec2 there = seat->convertToNodeSpace(targetSeat->convertToWorldSpace({0, 0}));
    if (arrow_.empty()) {
        runUp(*fighter, there);
        flash(*targetSeat, "blow_slash.png", 1);
    } else {
        shoot(*seat, arrow_, there);
    }
    flash(*targetSeat, "blow_hit.png", 0.8f);
}
