// What shows a reward: its name, and its picture on the colour of its quality.
#pragma once

#include <string>

#include "game/utility/RewardEntry.h"
#include "host/SpriteType.h"

class Node;
class Sprite;

/// How large a reward is drawn. What is 0 is left out, unless there is a scale.
struct RewardSizes {
    float picture = 0;
    float ground = 0;
    /// "icon_kuang.png" behind both.
    float frame = 0;
    /// Of pictures that keep their own proportions to each other.
    float scale = 0;
};

struct RewardLook {
    std::string name;
    /// The picture's frame.
    std::string icon;
    CCLoadSpriteType sheet = CCLoadSpriteType_DEFAULT;
    /// The quality behind the picture; below 0 for none.
    int color = -1;

    /// Empties `place` and draws the picture there. Answers it, or nothing when there is none.
    std::shared_ptr<Sprite> draw(Node& place, const RewardSizes& sizes) const;
};

/// Goods and equipment as their configuration has them.
RewardLook itemLook(const RewardEntry& item);
/// The same as the host's record has them; empty for what it doesn't know.
RewardLook recordLook(const RewardEntry& item);
/// What is no item: the host is asked for its type, and for what a screen gives besides.
RewardLook typeLook(int type, const ItemId& idOrAmount = -1, int color = -1);
/// Everything as the host names and draws it, the rare kinds on the colour of rare goods.
RewardLook prizeLook(const RewardEntry& reward);
