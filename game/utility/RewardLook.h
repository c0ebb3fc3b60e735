// How lists write one thing that a reward holds.
#pragma once

#include <string>

#include "game/utility/RewardEntry.h"

struct RewardLook {
    explicit RewardLook(const RewardEntry& reward);

    std::string name;
    /// The picture's frame, and the quality colour behind it.
    std::string icon;
    int color = 0;
    /// "X1,200"; empty for an effect.
    std::string amount;
};
