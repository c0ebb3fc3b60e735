// The player's troops and traps, one record a kind.
#pragma once

#include <cstdint>
#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"

class ArmyInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string armyId() const { return get<std::string>("armyId"); }
    /// At home, and away on marches.
    std::int64_t free() const { return get<int>("free"); }
    void setFree(std::int64_t count) const { set("free", count); }
    std::int64_t march() const { return get<int>("march"); }
    /// Food for one soldier.
    double upkeep() const { return get<double>("upkeep"); }
    double power() const { return get<double>("power"); }

    /// Every kind of the player, by id.
    static Dictionary armyList() { return HostRef::named("GlobalData").get<Dictionary>("armyList"); }
    /// Empty for a kind that the host does not know.
    static ArmyInfo byId(const ItemId& id) {
        return HostRef::named("GlobalData").call<ArmyInfo>("getArmyInfoById", id);
    }
};
