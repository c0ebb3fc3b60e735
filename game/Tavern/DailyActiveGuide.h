// The tutorial's steps on the screen of the day's tasks.
#pragma once

#include <string>
#include <string_view>

namespace dailyActiveGuide {

/// While the tutorial points at the boxes or at the tasks, a tap there is its own.
constexpr std::string_view kBoxes = "DailyActive_guide1", kTasks = "DailyActive_guide2";
/// Empty while it points at neither.
inline std::string step;

}  // namespace dailyActiveGuide
