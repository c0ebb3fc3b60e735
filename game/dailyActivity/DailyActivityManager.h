// The daily hub: what a player can do every day.
#pragma once

#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DailyActivityManager : public Controller<DailyActivityManager> {
public:
    /// Builds the to-do list, unless there is one.
    void initConfig();

    /// Something in the hub is open to the player.
    bool showTip();

    /// Configuration rows in their order.
    const std::vector<Dictionary>& getActivityData() const { return rows_; }

private:
    std::vector<Dictionary> rows_;
};
