// What the host keeps of a skill's outcome: the effects that it shows in the city, and what the player has by it.
#pragma once

#include <string>

#include "host/GlobalDataObject.h"

namespace skillOutcome {

/// The harvest that the city shows when it comes in.
inline void setHarvestInfo(const std::string& info) { GlobalData::object().set("m_harvestInfo", info); }
/// The traps that it shows: their kind and how many, or nothing.
inline void setSkillFortInfo(const std::string& info) { GlobalData::object().set("m_skillFortInfo", info); }
/// Traps have made the player stronger.
inline void addFortPower(double power) {
    const auto player = GlobalData::object().get<HostRef>("playerInfo");
    player.set("fortPower", player.get<double>("fortPower") + power);
    player.set("addPower", power);
}
/// Until when nobody can plunder him, in the server's milliseconds.
inline void setResourceProtectTimeStamp(double until) {
    GlobalData::object().get<HostRef>("playerInfo").set("resourceProtectTimeStamp", until);
}
/// His stamina, and when the server last counted it.
inline void setStamina(int stamina, double countedAt) {
    const HostRef world = HostRef::named("WorldController");
    world.set("currentStamine", stamina);
    world.set("lastStamineTime", countedAt);
}
/// Shows and takes in what an item or a skill has brought, as its reply tells it.
inline void retUseTool(const Dictionary& reply) { HostRef::named("ToolController").call("retUseTool", reply); }

/// The running status that a new one of this id would meet; 0 for none.
inline int getActiveStatusByGroup(int status) {
    return GlobalData::object().call<int>("getActiveStatusByGroup", status);
}
/// The player fights on another server than his own.
inline bool isAwayFromHome() {
    const auto player = GlobalData::object().get<HostRef>("playerInfo");
    const int from = player.get<int>("crossFightSrcServerId");
    return from > 0 && from != player.get<int>("selfServerId");
}

}  // namespace skillOutcome
