// The festival store: what it adds to gift packs while its event runs.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/utility/RewardEntry.h"

class FestivalStoreController {
public:
    using ExtraItems = std::map<std::string, std::vector<RewardEntry>>;

    /// Extra items for the packs of a store product; none while the event doesn't run.
    static std::vector<RewardEntry> getActExtraItemData(const std::string& productId);
    static bool getFunctionOn();
    /// The extra items by product, whether or not the event runs. Read once.
    static const ExtraItems& getConfigData();
};
