// The rows of an event's ranking: players, and what their places win.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "ActivityRankListRankCell_ui.h"
#include "ActivityRankListRewardCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardEntry.h"

class ActivityRankListRankCell : public TableViewCell {
public:
    struct Row {
        /// Who he is, unless he hides it, and a line about him.
        std::string name, about;
        std::string value;
        bool isOwn;
    };

    void refreshCell(const Row& row, int idx);

    std::shared_ptr<ActivityRankListRankCell_ui> ui;
};

class ActivityRankListRewardCell : public TableViewCell {
public:
    struct Row {
        /// The places that the next rows are for.
        std::string title;
        std::optional<RewardEntry> reward = {};
    };

    void refreshCell(const Row& row);

    std::shared_ptr<ActivityRankListRewardCell_ui> ui;
};
