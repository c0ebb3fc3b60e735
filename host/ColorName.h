// How the host calls a quality, 0 for white to 5 for golden, in the player's language.
#pragma once

#include <string>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

inline std::string getColorName(int color) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("getColorName", color);
}

}  // namespace CCCommonUtilsForLua
