// How lists write one thing that a reward holds.
#pragma once

#include <string>

#include "game/utility/RewardEntry.h"

class Label;
class Node;

struct RewardLook {
    explicit RewardLook(const RewardEntry& reward);

    std::string name;
    /// The picture's frame, and the quality colour behind it.
    std::string icon;
    int color = 0;
    /// "X1,200"; empty for an effect.
    std::string amount;
};

/// Shows it in a row of a list, as all lists do: the picture on its quality's colour, the name and the amount. The places
/// are those of the sub-layout `RewardTile`.
void showReward(const RewardEntry& reward, Node& icon, Label& name, Label& amount, float size = 60);
