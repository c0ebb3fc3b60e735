// What the host knows of the expedition, and what it is told.
#pragma once

#include <string_view>

#include "host/ActivityController.h"
#include "host/GlobalDataObject.h"

namespace expeditionValues {

inline void setStage(int stage) { HostRef::named("ActivityController").call("setFortressStage", stage); }
/// In seconds of the client's clock: what every countdown to the event's next stage goes by.
inline void setEndTime(const ActivityObj& event, double end) { event.set("endTime", end); }
/// The server whose map the world map shows.
inline void watchServer(int server) { GlobalData::object().get<HostRef>("playerInfo").set("currentServerId", server); }
/// The player has a research at that level, or a higher one.
inline bool isResearched(std::string_view science, int level) {
    return GlobalData::object().get<HostRef>("scienceInfo").call<bool>("isScienceMapCanFind", science, level);
}

}  // namespace expeditionValues
