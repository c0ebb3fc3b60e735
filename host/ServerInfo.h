// The server that the player is on, and battles of several servers.
#pragma once

#include "host/GlobalDataObject.h"
#include "host/ServerType.h"

namespace GlobalData {

inline ServerType serverType() { return object().get<ServerType>("serverType"); }
/// The player is on a neutral land, of either kind.
inline bool isOnNeutralServer() {
    const ServerType type = serverType();
    return type == SERVER_NEUTRAL_LAND || type == SERVER_NEUTRAL_LAND_TEST;
}
/// When the server was opened, in seconds of the client's time stamp.
inline double serverOpenTime() { return object().get<double>("serverOpenTime"); }
/// Mails and gifts reach players of other servers.
inline bool isCrossServerSendGiftValid() { return object().get<bool>("isCrossServerSendGiftValid"); }
/// The player is watching a throne battle of other servers.
inline bool crossThroneObTag() { return object().get<bool>("crossThroneObTag"); }
inline void setCrossThroneObTag(bool isWatching) { object().set("crossThroneObTag", isWatching); }

}  // namespace GlobalData
