// What the host's running events know of the dragons' battlefield and the tournament that is fought there.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class DragonBattlefield {
public:
    /// The last season of the tournament that has its champions.
    static int dragonWorldCupSeason() { return host().get<int>("dragonWorldCupSeason"); }
    /// Takes the player there to watch an alliance, for a ticket unless he has paid for the battle.
    static void enterDragonOb(bool isGlobal, std::string_view allianceId) {
        host().call("enterDragonOb", isGlobal, allianceId);
    }

private:
    static HostRef host() { return HostRef::named("ActivityController"); }
};
