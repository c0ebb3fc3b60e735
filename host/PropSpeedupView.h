// The host's list of items that shorten a work.
#pragma once

#include "host/HostObject.h"

class PropSpeedupView {
public:
    /// For the construction of the player's fortress: the seconds that it takes, and its end. What is used there comes
    /// back as the fortress event "speedUpCivFortress".
    static void showForFortress(int needTime, double endTime) {
        constexpr int kFortress = 7, kKind = 4, kNoQueue = -1;
        HostRef::named("PropSpeedupView").call("show", kFortress, 0, 0, kKind, kNoQueue, needTime, endTime);
    }
};
