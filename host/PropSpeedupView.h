// The host's popup that shortens a wait with items.
#pragma once

#include "host/HostObject.h"

namespace PropSpeedupView {

/// For the egg of the dragon that the host knows by this index.
inline void showForDragon(int index, double hatchFinishTime) {
    constexpr int kDragonEgg = 3;
    HostRef::named("PropSpeedupView").call("show", 1, 0, 0, kDragonEgg, index, hatchFinishTime);
}

}  // namespace PropSpeedupView
