// What can be won as the host names and draws it, the rare kinds on the colour of rare goods.
#pragma once

#include <string>

#include "game/utility/RewardEntry.h"

class Node;

struct RewardLook {
    explicit RewardLook(const RewardEntry& reward);

    /// Empties `place` and draws the picture there on its ground.
    void draw(Node& place, float ground, float picture) const;

    std::string name;
    /// The picture's frame, and the quality colour behind it.
    std::string icon;
    int color = 0;
    /// "X1,200"; empty for an effect.
    std::string amount;
};
