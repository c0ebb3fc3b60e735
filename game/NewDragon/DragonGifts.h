// The items that please a dragon.
#pragma once

#include <string>
#include <vector>

#include "host/DragonController.h"

/// Leads to the ways to get gifts when the player holds none.
constexpr char kDragonGiftItem[] = "210374";

struct DragonGift {
    std::string itemId;
    std::string uuid;  ///< of the player's stack
    int held = 0;
    /// Friendship for one.
    double gain = 0;
};

/// The friendship that fills a dragon's heart at its level.
double friendshipLimit(const DragonObject& dragon);
/// What the player holds of the gifts that this dragon likes, the smallest gain first.
std::vector<DragonGift> giftsFor(const DragonObject& dragon);
