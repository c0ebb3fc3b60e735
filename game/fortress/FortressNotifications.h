// What the expedition tells.
#pragma once

#include "host/Notification.h"

/// Its state and its points arrived.
constexpr Notification kFortressPoints{"msg_fortress_point_data_back"};
/// The reward of a milestone was taken: the player's own, or his alliance's.
constexpr Notification kFortressMyReward{"msg_fortress_my_rwd_back"};
constexpr Notification kFortressAllReward{"msg_fortress_all_rwd_back"};
/// The results of past stages arrived.
constexpr Notification kFortressHistory{"msg_endGetHistoryData"};
