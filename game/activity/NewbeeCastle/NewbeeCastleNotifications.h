// What the rewards for castle levels tell.
#pragma once

#include "host/Notification.h"

/// The server has told from which level on rewards wait.
constexpr Notification kNewbeeCastleLevels{"getNewBeeCasterLevelNotify"};
/// A level's reward was claimed.
constexpr Notification kNewbeeCastleReward{"getNewBeeCasterRewardNotify"};
