// Small pictures that the screens of the hero hall share.
#pragma once

#include <array>
#include <cstddef>
#include <initializer_list>
#include <string>

class EmpireHeroInfo;
class Node;

/// A row of stars around the middle of `row`, `apart` points from one to the next.
void showHeroStars(Node* row, int stars, float scale = 0.4f, float apart = 14);
/// Shows as many of a row's own stars as there are.
void showStars(std::initializer_list<Node*> row, int stars);
/// A skill's picture alone in `holder`; nothing for an empty name.
void showSkillIconIn(Node* holder, const std::string& frame);

/// The members of the sub-layout `HeroSkillSlot`.
struct HeroSkillSlot {
    Node* icon;
    Node* lock;
    Node* touch;
    Node* effect;
};
constexpr std::size_t kHeroSkills = 4;
/// The slots of the skills, and last that of the talent.
using HeroSkillSlots = std::array<HeroSkillSlot, kHeroSkills + 1>;

template <class Ui>
HeroSkillSlots skillSlotsOf(const Ui& ui) {
    return {{{ui.m_skillNode1, ui.m_skillLock1, ui.m_skillTouchNode1, ui.m_effectNode1},
             {ui.m_skillNode2, ui.m_skillLock2, ui.m_skillTouchNode2, ui.m_effectNode2},
             {ui.m_skillNode3, ui.m_skillLock3, ui.m_skillTouchNode3, ui.m_effectNode3},
             {ui.m_skillNode4, ui.m_skillLock4, ui.m_skillTouchNode4, ui.m_effectNode4},
             {ui.m_skillNode, ui.m_skillLock, ui.m_skillTouchNode, ui.m_effectNode}}};
}
/// What a hero doesn't fill is empty.
void showHeroSkills(const HeroSkillSlots& slots, const EmpireHeroInfo& hero);
/// Tells what the hero has in the slot that was touched.
void explainHeroSkill(const HeroSkillSlots& slots, const EmpireHeroInfo& hero, const Node* touched);
