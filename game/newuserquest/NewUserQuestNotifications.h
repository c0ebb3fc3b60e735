// What the newcomers' carnival tells.
#pragma once

#include "host/Notification.h"

/// Its tasks changed.
constexpr Notification MSG_carnival_data{"MSG_carnival_data"};
/// A task was claimed: its day as text.
constexpr Notification MSG_NewQuestRefreshDay{"MSG_NewQuestRefreshDay"};
/// The final reward was claimed.
constexpr Notification MSG_NewUserQuestEndReward{"MSG_NewUserQuestEndReward"};
