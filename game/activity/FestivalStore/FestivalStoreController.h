// The festival store: what it adds to gift packs while its event runs.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/RewardEntry.h"

class FestivalStoreController : public Controller<FestivalStoreController> {
public:
    /// Extra items for the packs of a store product; none while the event doesn't run.
    std::vector<RewardEntry> getActExtraItemData(const std::string& productId);

private:
    void getConfigData();

    std::map<std::string, std::vector<RewardEntry>> itemListTbl_;
    bool isRead_ = false;
};
