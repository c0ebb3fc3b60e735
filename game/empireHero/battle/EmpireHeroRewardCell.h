// Rows of items in the popups of the idle battles. A press on an item tells what it is.
#pragma once

#include <memory>
#include <vector>

#include "BattleItemCell_ui.h"
#include "engine/Node.h"
#include "game/utility/CellRow.h"
#include "game/utility/RewardEntry.h"

class BattleItemCell : public Layer {
public:
    struct Row {
        RewardEntry item;
        /// Presses count inside it.
        Node* list;
    };

    void refreshCell(const Row& row);

    std::shared_ptr<BattleItemCell_ui> ui;
};

std::vector<BattleItemCell::Row> battleItems(const std::vector<RewardEntry>& items, Node* list);

using EmpireHeroRewardCell = CellRow<BattleItemCell, 5>;
using EmpireHeroRewardV4Cell = CellRow<BattleItemCell, 4>;
