// The host object GlobalData. What it answers stands by theme: PlayerInfo.h, ResourceInfo.h, SacrificeInfo.h,
// GameClock.h, RewardData.h, ServerInfo.h, GameSettings.h.
#pragma once

#include "host/HostObject.h"

namespace GlobalData {

inline HostRef object() { return HostRef::named("GlobalData"); }

}  // namespace GlobalData
