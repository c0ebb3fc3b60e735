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

    /// When it has to leave the tile that it holds, in milliseconds of the player's clock.
    double occupyEndTime() const { return get<double>("occupyEndTime"); }
    /// When it began to gather, in milliseconds; 0 before that.
    double digStartTime() const { return get<double>("digStartTime"); }

    /// Empty for an unknown one.
    static MarchInfo getWorldMarchInfoByUuid(std::string_view uuid) {
        return world().call<MarchInfo>("getWorldMarchInfoByUuid", uuid);
    }
    /// Who holds a tile.
    static PlayerType getCityOwnerTypeByIndex(int index) {
        return world().call<PlayerType>("getCityOwnerTypeByIndex", index);
    }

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

    /// What the march screen warns of.
    enum class Alert : int { None = 0, OthersOnTheirWay = 1, Attack = 2 };
    static void setAlert(Alert alert) { world().set("m_alertStateFlag", static_cast<int>(alert)); }

    /// More beds during wars: a percentage, and a number on the servers of the dragon battle.
    static double dragonPlayoffHospitalAddition() { return world().get<double>("dragonPlayoffHospitalAddition"); }
    static void setDragonPlayoffHospitalAddition(double percent) {
        world().set("dragonPlayoffHospitalAddition", percent);
    }
    static double worldcupHospitalAdditionNum() { return world().get<double>("worldcupHospitalAdditionNum"); }

private:
    static HostRef world() { return HostRef::named("WorldController"); }
};
