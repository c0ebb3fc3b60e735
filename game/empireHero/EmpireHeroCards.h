// Heroes of the hall as small cards: those who can be chosen, and those who stand in a slot.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "EmpireHeroBattleHeroCell_ui.h"
#include "EmpireHeroSelectHeroCell_ui.h"
#include "engine/Node.h"

class EmpireHeroInfo;

class EmpireHeroSelectHeroCell : public Node {
public:
    static std::shared_ptr<EmpireHeroSelectHeroCell> create();
    /// `tellsPost`: says of a hero that he guards the city.
    void setData(int heroId, bool tellsPost = true);

    std::shared_ptr<EmpireHeroSelectHeroCell_ui> ui;
};

class EmpireHeroBattleHeroCell : public Node {
public:
    /// `removed` hears of a tap on the card's remove mark.
    static std::shared_ptr<EmpireHeroBattleHeroCell> create(std::function<void()> removed);
    /// Hides the card when there is no such hero.
    void setData(int heroId);
    Node* getCancelNode() const { return ui->m_deleteNode; }
    void onDeleteClick();

    std::shared_ptr<EmpireHeroBattleHeroCell_ui> ui;

private:
    std::function<void()> removed_;
};

/// A place of the sub-layout `EmpireHeroSkillPlace`.
struct HeroSkillPlace {
    Node* icon;
    Node* lock;
};
/// Icons and locks of a hero's skills and of his talent; places that he doesn't fill are empty.
void showHeroSkills(const EmpireHeroInfo& hero, std::span<const HeroSkillPlace> skills, const HeroSkillPlace& talent);
/// For a layout with four places and one for the talent.
template <class Ui>
void showHeroSkills(const Ui& ui, const EmpireHeroInfo& hero) {
    const HeroSkillPlace places[] = {{ui.m_skillNode1, ui.m_skillLock1},
                                     {ui.m_skillNode2, ui.m_skillLock2},
                                     {ui.m_skillNode3, ui.m_skillLock3},
                                     {ui.m_skillNode4, ui.m_skillLock4}};
    showHeroSkills(hero, places, {ui.m_skillNode, ui.m_skillLock});
}

/// Shows as many of a row's stars as there are.
void showStars(std::initializer_list<Node*> row, int stars);
