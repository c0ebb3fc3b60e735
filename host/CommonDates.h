// Dates as the host writes them.
#pragma once

#include <string>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// Seconds of the world clock as a date and a time of universal time.
inline std::string timeStampToUTCDate(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToUTCDate", seconds);
}

}  // namespace CCCommonUtilsForLua
