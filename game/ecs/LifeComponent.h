// A fighter's hit points.
#pragma once

#include "game/ecs/Component.h"

class LifeComponent : public Component {
public:
    explicit LifeComponent(double hp = 100) : m_hp(hp), m_maxHp(hp) {}

    bool isDied() const { return m_hp <= 0; }
    double getHp() const { return m_hp; }
    void setHp(double hp) { m_hp = hp; }
    double getMaxHp() const { return m_maxHp; }
    void setMaxHp(double hp) { m_maxHp = hp; }
    /// A hit is negative. They may fall far below 0.
    void addHp(double change) { m_hp += change; }
    /// What is left of them, for a bar.
    double share() const { return m_maxHp > 0 && m_hp > 0 ? m_hp / m_maxHp : 0; }

private:
    double m_hp, m_maxHp;
};
