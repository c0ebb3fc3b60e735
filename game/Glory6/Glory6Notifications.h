// What the training and curing of troops tell.
#pragma once

#include "host/Notification.h"

/// Training began.
constexpr Notification kTrained{"glory.train.success"};
/// Soldiers were trained at once.
constexpr Notification kTrainedAtOnce{"glory.train.success.immediate"};
/// Curing began: its screen closes.
constexpr Notification kCureBegun{"glory6.close.cure"};
