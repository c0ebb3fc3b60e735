// The festival store: what it adds to gift packs while its event runs.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/RewardEntry.h"

class FestivalStoreController : public Controller<FestivalStoreController> {
public:
    using ExtraItems = std::map<std::string, std::vector<RewardEntry>>;

    /// Extra items for the packs of a store product; none while the event doesn't run.
    std::vector<RewardEntry> getActExtraItemData(const std::string& productId);
    static bool getFunctionOn();
    /// The extra items by product, whether or not the event runs.
    const ExtraItems& getConfigData();

private:
    ExtraItems itemListTbl_;
    bool isRead_ = false;
};
