// Notices that the device shows later, also while the game is closed.
#pragma once

#include <string_view>

#include "host/HostObject.h"

/// The kind tells the device which of its own notices a new one replaces.
inline void pushNotice(int kind, double seconds, std::string_view text, std::string_view sound,
                       std::string_view category, int flag) {
    HostRef::named("LuaController").call("pushNotice", kind, seconds, text, sound, category, flag);
}

/// None of those that wait will be shown.
inline void cancelNotices() {
    constexpr int kAll = -1;
    HostRef::named("CCDeviceForLua").call("cancelNotice", kAll);
}
