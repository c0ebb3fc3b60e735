// Heroes of the hall as small cards: those who can be chosen, and those who stand in a slot.
#pragma once

#include <functional>
#include <memory>

#include "EmpireHeroBattleHeroCell_ui.h"
#include "EmpireHeroSelectHeroCell_ui.h"
#include "engine/Node.h"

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
    void onDeleteClick();

    std::shared_ptr<EmpireHeroBattleHeroCell_ui> ui;

private:
    std::function<void()> removed_;
};
