// The clocks of the game and of the player.
#pragma once

#include "host/GlobalDataObject.h"

namespace GlobalData {

/// Time stamp of the client, in seconds.
inline double getTimeStamp() { return object().call<double>("getTimeStamp"); }
/// Time of the game world, in seconds.
inline double getWorldTime() { return object().call<double>("getWorldTime"); }
/// Milliseconds of the world clock on the clock of the player's times.
inline double renewTime(double milliseconds) { return object().call<double>("renewTime", milliseconds); }
/// A server time in seconds on the client's clock.
inline double changeTime(double seconds) { return object().call<double>("changeTime", seconds); }
inline int getTimeZone() { return object().call<int>("getTimeZone"); }
/// The next daily reset, as last told by the server.
inline double tomorrowTime() { return object().get<double>("tomorrow_time"); }

}  // namespace GlobalData
