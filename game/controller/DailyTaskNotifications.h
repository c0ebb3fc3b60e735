// What the daily tasks tell.
#pragma once

#include "host/Notification.h"

/// Today's tasks arrived.
constexpr Notification MSG_OPEN_DAILY_TASK{"MSG_OPEN_DAILY_TASK"};
/// A task was claimed.
constexpr Notification MSG_GET_REWARD_BACK{"MSG_GET_REWARD_BACK"};
/// A box was claimed: its number as text, or nothing for the day's box.
constexpr Notification MSG_GET_BOX_REWARD_BACK{"MSG_GET_BOX_REWARD_BACK"};
/// A request was refused.
constexpr Notification MSG_RecommendClick{"MSG_RecommendClick"};
