// The pictures that lists put together themselves.
#pragma once

#include <memory>
#include <string>

#include "game/utility/RewardEntry.h"

class Node;
class Sprite;

/// Puts a picture, if there is one, into the middle of `parent`, as large as that.
void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size);
/// The same on the ground of a quality colour.
void addOnGround(Node& parent, int color, float groundSize, const std::shared_ptr<Sprite>& picture, float size);

/// How large a screen draws what can be won; 0 leaves that out.
struct RewardSizes {
    /// Of an item: the colour of its quality, and its icon on that.
    float ground = 0;
    float icon = 0;
    /// Of what is no item: its picture, and the ground behind that.
    float amount = 0;
    int amountColor = -1;
    /// "icon_kuang.png" behind an item.
    float frame = 0;
};

/// Empties `place` and draws the reward there.
void showRewardPicture(Node& place, const RewardEntry& reward, const RewardSizes& sizes);
/// What an item's configuration calls it; the host names whatever is none.
std::string rewardName(const RewardEntry& reward);
