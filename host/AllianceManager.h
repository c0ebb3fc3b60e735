// The player's alliance and what the host does for its members.
#pragma once

#include <algorithm>

#include "host/HostObject.h"
#include "host/PlayerInfo.h"

class AllianceInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// The player's own alliance.
    static AllianceInfo own() { return GlobalData::playerInfo().get<AllianceInfo>("allianceInfo"); }

    /// Requests of other members that the player can help.
    int helpcount() const { return get<int>("helpcount"); }
    void setHelpcount(int count) const { set("helpcount", std::max(0, count)); }
};

class AllianceManager {
public:
    /// Helps every open request.
    static void sendHelpAllToServer() { HostRef::named("AllianceManager").call("sendHelpAllToServer"); }
    /// The screen with alliances to join.
    static void openJoinAllianceView() { HostRef::named("LuaController").call("openJoinAllianceView"); }
};
