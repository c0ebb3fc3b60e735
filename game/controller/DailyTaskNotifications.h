// What the daily tasks tell.
#pragma once

#include "host/Notification.h"

/// They arrived.
constexpr Notification MSG_OPEN_DAILY_TASK{"MSG_OPEN_DAILY_TASK"};
/// They were refused.
constexpr Notification MSG_RecommendClick{"MSG_RecommendClick"};
