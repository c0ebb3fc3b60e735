// Rewards in the rows of lists: a line each, or icons side by side.
#pragma once

#include <functional>
#include <vector>

#include "game/utility/RewardEntry.h"

class Node;

/// Draws a reward to the right of `line`, the left end of its line.
using RewardLine = std::function<void(Node& line, const RewardEntry& reward)>;

/// A line for each reward, the first one at the top and the last one at the foot of `place`. A press on goods
/// tells what they are.
void showRewardLines(Node& place, const std::vector<RewardEntry>& rewards, float lineHeight, const RewardLine& draw);

/// How icons stand in their lines, five to each.
struct RewardIcons {
    /// As large as their frame, and as far apart.
    float pitch = 84;
    const char* frame = "icon_kuang.png";
    float scale = 1;
};
/// Icons with their counts. The last line stands in the middle of `place`, the others above it.
void showRewardIcons(Node& place, const std::vector<RewardEntry>& rewards, const RewardIcons& icons);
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
