// Dates as players read them.
#pragma once

#include <string>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// The date and the time of a moment in seconds, in UTC.
inline std::string timeStampToUTCDate(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToUTCDate", seconds);
}

}  // namespace CCCommonUtilsForLua
