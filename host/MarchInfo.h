// Marches on the world map, and what its events add to the hospitals.
#pragma once

#include <string>
#include <vector>

#include "host/HostObject.h"

/// Who holds a tile or leads a march.
enum PlayerType : int {
    PlayerNone = -1,
    PlayerSelf = 0,
    PlayerAlliance = 1,
    PlayerOther = 2,
};

enum MarchStateType : int {
    StateMarch = 0,
    /// It stands on its tile.
    StateOccupy = 1,
    StateReturn = 2,
};

class MarchInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string uuid() const { return get<std::string>("uuid"); }
    PlayerType ownerType() const { return get<PlayerType>("ownerType"); }
    MarchStateType stateType() const { return get<MarchStateType>("stateType"); }
    int endPointIndex() const { return get<int>("endPointIndex"); }

    /// Every march that the map knows.
    static std::vector<MarchInfo> all() {
        std::vector<MarchInfo> marches;
        const Value known = world().get("m_marchInfo");
        for (const Value& march : known.array()) marches.emplace_back(march);
        for (const auto& [uuid, march] : known.dictionary()) marches.emplace_back(march);
        return marches;
    }
    /// The player's marches under way, and how many there may be.
    static int currentCount() { return world().call<int>("getCurrentMarchCount"); }
    static int maxCount() { return world().call<int>("getMaxMarchCount"); }

    /// More beds during wars: a percentage, and a number on the servers of the dragon battle.
    static double dragonPlayoffHospitalAddition() { return world().get<double>("dragonPlayoffHospitalAddition"); }
    static void setDragonPlayoffHospitalAddition(double percent) { world().set("dragonPlayoffHospitalAddition", percent); }
    static double worldcupHospitalAdditionNum() { return world().get<double>("worldcupHospitalAdditionNum"); }

private:
    static HostRef world() { return HostRef::named("WorldController"); }
};
