// Rewards in the rows of lists: a line each, or icons side by side.
#pragma once

#include <vector>

#include "game/utility/RewardEntry.h"

class Node;

/// A line for each reward, the first one at the top and the last one at the foot of `place`: picture, name and count. An
/// item tells what it does while it is pressed.
void showRewardLines(Node& place, const std::vector<RewardEntry>& rewards, float lineHeight);

/// Icons with their counts, five to a line. The last line stands in the middle of `place`, the others above it.
void showRewardIcons(Node& place, const std::vector<RewardEntry>& rewards, float pitch,
                     Node* touchParentNode = nullptr);
/// How many lines of icons there are above the last one.
int furtherIconLines(std::size_t rewards);

/// The row around such icons: with each further line its grounds become higher, and its title goes up.
class GrowingRow {
public:
    GrowingRow() = default;
    GrowingRow(std::vector<Node*> grounds, Node* title);
    void growFor(std::size_t rewards, float pitch) const;

private:
    std::vector<Node*> grounds_;
    std::vector<float> heights_;
    Node* title_ = nullptr;
    float titleY_ = 0;
};
