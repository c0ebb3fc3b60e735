// The host's popup that shortens a wait with items.
#pragma once

#include "host/HostObject.h"
#include "host/ItemSpdMenu.h"

namespace PropSpeedupView {

/// For the egg of the dragon that the host knows by this index.
inline void showForDragon(int index, double hatchFinishTime) {
    constexpr int kDragonEgg = 3;
    HostRef::named("PropSpeedupView").call("show", 1, 0, 0, kDragonEgg, index, hatchFinishTime);
}

/// For the construction of the player's fortress: the seconds that it takes, and its end. What is used there comes back
/// as the fortress event "speedUpCivFortress".
inline void showForFortress(int needTime, double endTime) {
    constexpr int kBuilding = 7, kFortress = 4, kNoQueue = -1;
    HostRef::named("PropSpeedupView").call("show", kBuilding, 0, 0, kFortress, kNoQueue, needTime, endTime);
}

/// For a queue of the advanced research.
inline void showForResearch(int buildingId, int qid) {
    HostRef::named("PropSpeedupView").call("show", itemSpdMenu("ItemSpdMenu_HighTech"), buildingId, qid);
}

}  // namespace PropSpeedupView
