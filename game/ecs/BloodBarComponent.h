// The bar over a fighter's head: his level, what is left of his hit points, and the damage that each hit does.
#pragma once

#include <memory>
#include <optional>

#include "game/ecs/Component.h"

class EmpireHeroBloodBarView;
class Node;

class BloodBarComponent : public Component {
public:
    BloodBarComponent();

    /// The layer of all bars, and the fighter's seat.
    void bindNodes(Node* bloodBarLayer, Node* followNode);
    void showBloodBar(bool isRed);
    void showDamageText(double damage, bool isCritical);
    void setLevel(int level);
    /// The share that is left.
    void setBarLen(double share);
    /// Only the last number stays, until it has faded.
    void delayDisable();

    void onEnable() override;
    void onDisable() override;
    /// Follows the fighter.
    void update(float dt) override;

private:
    std::shared_ptr<EmpireHeroBloodBarView> m_view;
    std::weak_ptr<Node> m_bloodBarLayer, m_followNode;
    std::optional<float> m_delayDisableTime;
    bool m_isDelaying = false;
};
