/*
 * Puts a skeleton animation on a fighter's seat and plays his animations by name. The seat must be
 * bound and the entity id set before createSpine(), which hangs the animation on the seat and
 * copies the id into its end-of-pass notification.
 */
#include "game/ecs/AnimationComponent.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "game/ecs/HeroConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ZKSkeletonAnimation.h"

void AnimationComponent::bindNode(Node* seat) { m_pNode = ref(seat); }

bool AnimationComponent::createSpine(const std::string& json, const std::string& atlas) {
    const NodePtr seat = m_pNode.lock();
    if (!seat || !files::findArt(json) || !files::findArt(atlas)) return false;
    const auto spine = std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(json, atlas));
    if (!spine) return false;
    seat->addChild(spine);
    // The seat owns the animation; this only watches it.
    m_animation = spine;
    // The fighter may have been replaced when a pass ends: only his id is kept.
    spine->passed = [id = getEntityId()](const std::string& animation) {
        CCSafeNotificationCenter::postNotification(Msg_Animation_Play_End, Array{animation, id});
    };
    return true;
}

void AnimationComponent::playAnimation(std::string_view status, bool loop) {
    // Remembered even when there is no animation to play it.
    m_eStatus = status;
    if (const auto spine = m_animation.lock()) spine->setAnimation(0, m_eStatus, loop);
}
