// What the host tells others about a player who came back.
#pragma once

#include <string_view>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// Counts an event at the social network.
inline void addEventToFaceBook(std::string_view event) {
    HostRef::named("CCCommonUtilsForLua").call("addEventToFaceBook", event);
}
/// Offers the player to tell of his return.
inline void recallShareWeiBo() { HostRef::named("CCCommonUtilsForLua").call("recallShareWeiBo"); }

}  // namespace CCCommonUtilsForLua
