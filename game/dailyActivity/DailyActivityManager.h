// The daily hub: what a player can do every day.
#pragma once

#include <vector>

#include "host/Value.h"

class DailyActivityManager {
public:
    static DailyActivityManager& getInstance();

    /// Builds the to-do list, unless there is one.
    void initConfig();
    void purge() { rows_.clear(); }

    /// Something in the hub is open to the player.
    bool showTip();

    /// Configuration rows in their order.
    const std::vector<Dictionary>& getActivityData() const { return rows_; }

private:
    std::vector<Dictionary> rows_;
};
