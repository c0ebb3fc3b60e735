// The buildings of the player's city.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/enums.h"

class FunBuildInfo : public HostRef {
public:
    using HostRef::HostRef;

    int itemId() const { return get<int>("itemId"); }
    bool isUnLock() const { return call<bool>("isUnLock"); }
    int level() const { return get<int>("level"); }
    int starNum() const { return get<int>("starNum"); }
    int para1() const { return get<int>("para1"); }
    /// What the building waits for before the new army may use it; empty when for nothing.
    std::string gloryUnlockType() const { return get<std::string>("gloryUnlockType"); }
    std::string gloryUnlockValue() const { return get<std::string>("gloryUnlockValue"); }
    bool gloryUnlock() const { return get<bool>("gloryUnlock"); }
};

class FunBuildController {
public:
    /// Levels beyond the highest one of the main city.
    static int getMainCityHonorLv() { return host().call<int>("getMainCityHonorLv"); }
    static int getMainCityLv() { return host().call<int>("getMainCityLv"); }
    /// Id of the highest building of a type; 0 when there is none.
    static int getMaxLvBuildByType(int type) { return host().call<int>("getMaxLvBuildByType", type); }
    /// Empty when the building does not stand.
    static FunBuildInfo getFunbuildForLua(int buildingId) { return host().call<FunBuildInfo>("getFunbuildForLua", buildingId); }
    static FunBuildInfo getFunBuildInfoByUuid(std::string_view uuid) {
        return host().call<FunBuildInfo>("getFunBuildInfoByUuid", uuid);
    }
    /// Takes the city's view to a building.
    static void moveToBuildByBuildType(int type, std::optional<bool> isSpecial = {}) {
        host().call("moveToBuildByBuildType", type, isSpecial);
    }
    /// True while a special building is still locked.
    static bool checkSpeBuildLock(SpecialBuilding building) { return host().call<bool>("checkSpeBuildLock", building); }
    /// Ids of the statuses that the city can have, in the order in which they are shown.
    static Array getCityItemStatus() { return host().call<Array>("getCityItemStatus"); }
    /// True while an effect of items of this type lasts.
    static bool getGoodsDurationByItemType(int type) { return host().call<bool>("getGoodsDurationByItemType", type); }
    /// Main-city levels from which iron and stone are there.
    static int building_base_k3() { return host().get<int>("building_base_k3"); }
    static int building_base_k4() { return host().get<int>("building_base_k4"); }
    /// What the buildings add to an effect.
    static double getBuildingEffectByType(std::string_view effectId) { return host().call<double>("getBuildingEffectByType", effectId); }
    /// Whether the investment bank has offers.
    static void setInvestBankState(bool hasOffers) { host().call("setInvestBankState", hasOffers); }

private:
    static HostRef host() { return HostRef::named("FunBuildController"); }
};
