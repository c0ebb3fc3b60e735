// A fighter as he moves: a skeleton animation on his seat that reports the end of each pass (Msg_Animation_Play_End).
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/ecs/Component.h"

class Node;
class SkeletonAnimation;

/// The animations that every fighter has.
namespace enumAnimationStatus {
constexpr std::string_view born = "born", idle = "idle", attack = "attack", damage = "damage", move = "move",
                           dead = "dead";
}

class AnimationComponent : public Component {
public:
    void bindNode(Node* seat);
    /// False when one of the files is missing: the fighter is then not seen, and never reports an end.
    bool createSpine(const std::string& json, const std::string& atlas);
    void playAnimation(std::string_view status, bool loop);

private:
    std::string m_eStatus{enumAnimationStatus::idle};
    /// Nodes belong to the screen and may go first.
    std::weak_ptr<Node> m_pNode;
    std::weak_ptr<SkeletonAnimation> m_animation;
};
