// What the rewards for paying players tell.
#pragma once

#include "host/Notification.h"

/// Their data arrived.
constexpr Notification kUserRewardArrived{"userpayreward.info.key"};
/// A day's reward was taken.
constexpr Notification kUserRewardTaken{"userpayreward.accept.keys"};
