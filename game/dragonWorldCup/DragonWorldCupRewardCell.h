// Rewards of the dragon world cup: one of them in a row, and a titled block of such rows.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "DragonWorldCupRewardCell_ui.h"
#include "engine/Node.h"
#include "game/utility/RewardEntry.h"

class DragonWorldCupRewardCell : public Layer {
public:
    static std::shared_ptr<DragonWorldCupRewardCell> create(const RewardEntry& reward);
    void setLabelColor(Color3 color);

    std::shared_ptr<DragonWorldCupRewardCell_ui> ui;
};

/// What a place or a round brings.
NodePtr createWorldCupPrize(const std::string& title, const std::vector<RewardEntry>& rewards);
