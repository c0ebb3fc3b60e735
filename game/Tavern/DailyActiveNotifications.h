// What the screen of the day's tasks and its parts share.
#pragma once

#include <string>
#include <string_view>

#include "host/Notification.h"

/// The boxes' states changed.
constexpr Notification DAILYQEUST_BOX_INIT{"DAILYQEUST_BOX_INIT"};

namespace dailyActiveGuide {

/// While the tutorial points at the boxes or at the tasks, a tap there is its own.
constexpr std::string_view kBoxes = "DailyActive_guide1", kTasks = "DailyActive_guide2";
/// Empty while it points at neither.
inline std::string step;

}  // namespace dailyActiveGuide
