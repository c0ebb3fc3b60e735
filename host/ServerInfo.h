// The server that the player is on, and battles of several servers.
#pragma once

#include "host/GlobalDataObject.h"
#include "host/ServerType.h"

namespace GlobalData {

inline ServerType serverType() { return object().get<ServerType>("serverType"); }
/// When the server was opened, in seconds of the client's time stamp.
inline double serverOpenTime() { return object().get<double>("serverOpenTime"); }
/// The player is watching a throne battle of other servers.
inline bool crossThroneObTag() { return object().get<bool>("crossThroneObTag"); }
inline void setCrossThroneObTag(bool isWatching) { object().set("crossThroneObTag", isWatching); }

}  // namespace GlobalData
