// What a dragon's next level costs.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct DragonLevelItem {
    std::string id;
    int count = 0;   ///< as it stands in the configuration
    int needed = 0;  ///< what a player with the effect for it pays
};

/// The items that lead from this level's row to the next one.
std::vector<DragonLevelItem> dragonLevelItems(std::string_view levelRow);
/// The player holds all of them.
bool holdsAll(const std::vector<DragonLevelItem>& price);
