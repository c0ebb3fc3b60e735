// Rows of items in the popups of the idle battles. A press on an item tells what it is.
#pragma once

#include <memory>

#include "BattleItemCell_ui.h"
#include "engine/Node.h"
#include "game/utility/CellRow.h"
#include "game/utility/RewardEntry.h"

class BattleItemCell : public Layer {
public:
    using Row = RewardEntry;

    void refreshCell(const Row& item);

    std::shared_ptr<BattleItemCell_ui> ui;
};

using EmpireHeroRewardCell = CellRow<BattleItemCell, 5>;
using EmpireHeroRewardV4Cell = CellRow<BattleItemCell, 4>;
