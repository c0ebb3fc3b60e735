// The preview of a player that some devices show when his picture is pressed hard.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class ThreeDTouchController {
public:
    /// Has his data ready in case the finger presses harder. Other devices do nothing.
    static void preparePlayer(std::string_view uid) {
        if (!HostRef::named("CCCommonUtilsForLua").call<bool>("luaIsIphoneVersionOk")) return;
        HostRef::named("GlobalData").set("peekPageType", "player_info");
        HostRef::named("ThreeDTouchController").call("sendGetUserInfoCommand", uid);
    }
};
