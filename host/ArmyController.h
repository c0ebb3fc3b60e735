// The player's troops as a whole.
#pragma once

#include <optional>
#include <string>

#include "host/ArmyInfo.h"
#include "host/HostObject.h"
#include "host/ItemId.h"

class ArmyController {
public:
    /// Whose room `getMaxNumByType` tells.
    enum Capacity : int { FORT = 1, TREAT_ARMY = 2 };

    /// Soldiers at home, all soldiers, and traps.
    static double getTotalFree() { return host().call<double>("getTotalFree"); }
    static double getTotalArmyMan() { return host().call<double>("getTotalArmyMan"); }
    /// The wounded.
    static double getTotalDead() { return host().call<double>("getTotalDead"); }
    static double getTotalFortNum() { return host().call<double>("getTotalFortNum"); }
    /// Food that all troops eat in an hour.
    static double getTotalUpKeep() { return host().call<double>("getTotalUpKeep"); }
    static double getMaxNumByType(Capacity kind) { return host().call<double>("getMaxNumByType", kind); }
    static int getStarlvById(const ItemId& armyId) { return host().call<int>("getStarlvById", armyId.text()); }
    /// What one soldier carries.
    static double getLoad(const ArmyInfo& info) { return host().call<double>("getLoad", info); }
    /// Ids of what a building trains, from its configuration's "open_arms".
    static Array getCreateSoldierIds(std::string_view openArms) {
        return host().call<Array>("getCreateSoldierIds", openArms, false);
    }
    /// The head's frame and the name of a kind, as a civilization has them.
    static std::string getArmyIconById(const ItemId& armyId, std::optional<int> race = {}) {
        return host().call<std::string>("getArmyIconById", armyId.text(), race);
    }
    static std::string getArmyNameById(const ItemId& armyId, std::optional<int> race = {}) {
        return host().call<std::string>("getArmyNameById", armyId.text(), race);
    }
    /// The tutorial that starts next is for this task.
    static void setArmyTrainCache(std::string_view taskId) { host().call("setArmyTrainCache", taskId); }

private:
    static HostRef host() { return HostRef::named("ArmyController"); }
};
