// The two clocks of the game. The server counts in universal time, and so does `getTimeStamp`. What the host keeps of
// its own (events, works, VIP, statuses) is in the game's local time, and so is `getWorldTime`.
#pragma once

#include "host/GlobalDataObject.h"

constexpr int SEC_OF_MIN = 60;
constexpr int SEC_OF_HOUR = 3600;
constexpr int SEC_OF_DAY = 86400;
constexpr double kMilliseconds = 1000;

/// The present for the times that the server tells, in seconds.
inline double getTimeStamp() { return GlobalData::object().call<double>("getTimeStamp"); }
/// The present for the times of the host, and for whatever went through `changeTime`, in seconds.
inline double getWorldTime() { return GlobalData::object().call<double>("getWorldTime"); }

/// A time or a duration as the server tells it, which is in milliseconds.
inline double secondsOf(const Value& milliseconds) { return milliseconds.number() / kMilliseconds; }
/// A time of the server, in seconds, in the game's local time; 0 stays 0, which is no time.
inline double changeTime(double seconds) {
    return seconds > 0 ? GlobalData::object().call("changeTime", seconds).number(seconds) : seconds;
}

namespace GlobalData {

/// Milliseconds of local time in the server's.
inline double renewTime(double milliseconds) { return object().call<double>("renewTime", milliseconds); }
/// The next daily reset, as last told by the server.
inline double tomorrowTime() { return object().get<double>("tomorrow_time"); }

}  // namespace GlobalData
