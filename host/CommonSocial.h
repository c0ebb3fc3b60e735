// The player's account at a social network, as the host's common services offer it to events.
#pragma once

#include <string_view>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

inline bool fbIsLogin() { return HostRef::named("CCCommonUtilsForLua").call<bool>("fbIsLogin"); }
inline void fbLogin() { HostRef::named("CCCommonUtilsForLua").call("fbLogin"); }
/// Offers a text with a link and a picture to the player's friends.
inline void fbPublishFeedDialog(std::string_view name, std::string_view caption, std::string_view text,
                                std::string_view link, std::string_view picture, const Value& kind = {}) {
    HostRef::named("CCCommonUtilsForLua").call("fbPublishFeedDialog", name, caption, text, link, picture, kind);
}
/// Posts a story of the game's. True when the player has shared it.
inline bool facebookPostMethod(std::string_view key) {
    return HostRef::named("CCCommonUtilsForLua").call<bool>("facebookPostMethod", key);
}

}  // namespace CCCommonUtilsForLua
