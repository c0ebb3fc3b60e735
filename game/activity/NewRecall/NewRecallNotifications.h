// What the event in which players call back their friends tells.
#pragma once

#include "host/Notification.h"

/// Its data arrived.
constexpr Notification kNewRecallInfo{"NewRecall.info.key"};
/// Today's login reward was taken.
constexpr Notification kNewRecallReward{"NewRecall.accept.keys"};
/// A friend was called back.
constexpr Notification kNewRecallFriend{"NewRecall.add.code"};
