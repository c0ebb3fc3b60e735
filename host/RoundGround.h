// The grounds of round pictures.
#pragma once

#include <string>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// The frame of a quality colour.
inline std::string getToolCircleBgByColor(int color) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("getToolCircleBgByColor", color);
}

}  // namespace CCCommonUtilsForLua
