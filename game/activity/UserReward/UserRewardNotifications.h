// What the rewards for paying players tell.
#pragma once

#include "host/Notification.h"

/// Their data arrived.
constexpr Notification kUserRewardArrived{"userpayreward.info.key"};
