// The pictures that lists put together themselves.
#pragma once

#include <memory>

#include "game/utility/RewardEntry.h"

class Node;
class Sprite;

/// Puts a picture, if there is one, into the middle of `parent`, as large as that.
void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size);

struct PictureSizes {
    float frame = 0;  ///< 0 for no frame around it
    float item = 0;
    float other = 0;  ///< of what is no item; 0 draws nothing for those
};

/// Adds an item's background and icon, or the picture of another kind of reward.
void addRewardPicture(Node& parent, const RewardEntry& reward, const PictureSizes& sizes);
/// The name of an item; empty for other rewards.
std::string rewardItemName(const RewardEntry& reward);
