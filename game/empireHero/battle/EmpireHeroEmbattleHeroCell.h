// The card of a fighter in the idle battles.
#pragma once

#include <memory>
#include <string>

#include "EmpireHeroEmbattleHeroCell_ui.h"
#include "engine/Node.h"

class EmpireHeroEmbattleHeroCell : public Node {
public:
    static std::shared_ptr<EmpireHeroEmbattleHeroCell> create();

    /// One of the player's heroes. The card hides when there is no such hero.
    void setData(const std::string& heroId);
    /// A monster by its configuration row; without one the card stays as it is.
    void setMonster(const std::string& monsterId);

    std::shared_ptr<EmpireHeroEmbattleHeroCell_ui> ui;

private:
    void show(const std::string& rank, const std::string& portrait, const std::string& typeIcon, int level, int stars);
};
