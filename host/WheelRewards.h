// What the treasure wheels bring goes to the player through the host's own door.
#pragma once

#include "host/HostObject.h"

/// An array of rewards, or a dictionary with it under "1".
inline void takeWheelRewards(const Value& rewards) { HostRef::named("LuaController").call("retReward", rewards); }
