// Dates as the host writes them.
#pragma once

#include <string>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// Seconds of the world clock as a date and a time of universal time.
inline std::string timeStampToUTCDate(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToUTCDate", seconds);
}
/// The same in the player's own time.
inline std::string timeStampToDate(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToDate", seconds);
}

/// A date with hour and minute.
inline std::string timeStampToDHM(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToDHM", seconds);
}
/// Month and day.
inline std::string timeStampToMD(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToMD", seconds);
}

/// The time of day.
inline std::string timeStampToHour(double seconds) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeStampToHour", seconds);
}

}  // namespace CCCommonUtilsForLua
