// How the host judges a player's name, and when it has answered a change.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

/// The player's rename was answered, granted or not.
constexpr Notification kNameAnswered{"changeNameBack"};

/// Whether a name can be made of these bytes at all.
inline bool luaCorrectUtfBytesName(std::string_view name) {
    return HostRef::named("LuaController").call<bool>("luaCorrectUtfBytesName", name);
}
