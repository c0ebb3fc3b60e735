// What the training and curing of troops tell.
#pragma once

#include "host/Notification.h"

/// Training began.
constexpr Notification kTrained{"glory.train.success"};
/// Soldiers were trained at once.
constexpr Notification kTrainedAtOnce{"glory.train.success.immediate"};
/// Curing began: its screen closes.
constexpr Notification kCureBegun{"glory6.close.cure"};
/// How far the player has come with a lock: "count" and the building's "uuid".
constexpr Notification kUnlockInfo{"glory.show.unlock.info"};
/// A building was unlocked: its uuid.
constexpr Notification kBuildingUnlocked{"glory.unlock.upgrade"};
