// What the training, curing and strengthening of troops tell.
#pragma once

#include "host/Notification.h"

/// Training began.
constexpr Notification kTrained{"glory.train.success"};
/// Soldiers were trained at once.
constexpr Notification kTrainedAtOnce{"glory.train.success.immediate"};
/// Curing began: its screen closes.
constexpr Notification kCureBegun{"glory6.close.cure"};
/// The player picked others, or more of them, for the next cure.
constexpr Notification CURE_NUM_CHANGE{"cure.num.change"};
/// The strengthened skills arrived: the reply's parameters.
constexpr Notification kSkillsArrived{"Glory6_strengthen_info"};
/// A skill was strengthened: the reply's parameters.
constexpr Notification kStrengthened{"Glory6_strengthen_make"};
/// What is known of the skills has changed.
constexpr Notification kSkillsChanged{"Glory6_strengthen_ChangeData"};
/// How far the player has come with a lock: "count" and the building's "uuid".
constexpr Notification kUnlockInfo{"glory.show.unlock.info"};
/// A building was unlocked: its uuid.
constexpr Notification kBuildingUnlocked{"glory.unlock.upgrade"};
