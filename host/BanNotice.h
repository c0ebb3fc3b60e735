// The host's notice that an account is banned.
#pragma once

#include <string_view>

#include "host/HostObject.h"

/// `seconds` tells how long it still is; at 0 and below the notice doesn't say. `reason` is a text id, or empty.
inline void showBan(std::string_view text, double seconds, std::string_view reason) {
    const HostRef game = HostRef::named("GameController");
    if (seconds > 0) game.call("showBanTimeAlert", text, seconds, reason);
    else game.call("showBanAlert", text, reason);
}
