// The host's record of the troops that the player keeps ready for the arena.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class TroopsController {
public:
    /// "ARMY;COUNT", with "|" between them.
    static void setArenaTroopData(std::string_view troops) {
        HostRef::named("TroopsController").call("setArenaTroopData", troops);
    }
};
