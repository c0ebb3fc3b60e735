// A tile with one reward of the dragon world cup.
#pragma once

#include <memory>

#include "DragonWorldCupShareCell_ui.h"
#include "game/utility/RewardEntry.h"

class DragonWorldCupShareRewardCell : public Layer {
public:
    using Row = RewardEntry;

    void refreshCell(const RewardEntry& reward);

    std::shared_ptr<DragonWorldCupShareCell_ui> ui;
};
