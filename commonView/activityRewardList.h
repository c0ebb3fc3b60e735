// Lists groups of rewards, each under its title.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ActivityView_57133_list_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class TableViewExt;

struct RewardGroup {
    /// Text id of the title.
    std::string name;
    /// Stands under the title: the level that is needed, or else a text.
    std::optional<int> level;
    std::string tips;
    std::vector<RewardEntry> reward;
};

class activityRewardList : public PanelPopup {
public:
    static std::shared_ptr<activityRewardList> create(std::vector<RewardGroup> groups);

    /// Builds the list, or draws it again.
    void initListTable();

    std::shared_ptr<ActivityView_57133_list_ui> ui;

private:
    std::vector<RewardGroup> groups_;
    TableViewExt* list_ = nullptr;
};
