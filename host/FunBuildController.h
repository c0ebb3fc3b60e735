// The buildings of the player's city.
#pragma once

#include <string>
#include <vector>

#include "host/BuildingType.h"
#include "host/HostObject.h"
#include "host/ItemId.h"

class FunBuildInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// One that only its configuration is known of.
    static FunBuildInfo create(const Value& configuration) {
        return HostRef::named("FunBuildInfo").call<FunBuildInfo>("create", configuration);
    }

    int itemId() const { return get<int>("itemId"); }
    /// Text id.
    std::string name() const { return get<std::string>("name"); }
    int type() const { return get<int>("type"); }
    std::string uuid() const { return get<std::string>("uuid"); }
    BuildingState state() const { return get<BuildingState>("state"); }
    /// Progress within the next star, in percent.
    double starRate() const { return get<double>("starRate"); }
    bool isUnLock() const { return call<bool>("isUnLock"); }
    int level() const { return get<int>("level"); }
    /// Its current values, counted from 1.
    Value para(int number) const {
        const Value all = get("para");
        return all.isArray() ? all.array()[static_cast<std::size_t>(number - 1)]
                             : all.dictionary()[std::to_string(number)];
    }
    int paraCount() const {
        const Value all = get("para");
        return static_cast<int>(all.isArray() ? all.array().size() : all.dictionary().size());
    }
    int starNum() const { return get<int>("starNum"); }
    int para1() const { return get<int>("para1"); }
    double para2() const { return get<double>("para2"); }
    double para3() const { return get<double>("para3"); }
    /// The kinds of soldiers that it trains.
    std::string open_arms() const { return get<std::string>("open_arms"); }
    /// What the building waits for before the new army may use it; empty when for nothing.
    std::string gloryUnlockType() const { return get<std::string>("gloryUnlockType"); }
    std::string gloryUnlockValue() const { return get<std::string>("gloryUnlockValue"); }
    bool gloryUnlock() const { return get<bool>("gloryUnlock"); }
    /// What it costs to do without that: 0 a price in gold, 1 one that grows with the steps, else the id of an item.
    int gloryUnlockCostType() const { return get<int>("gloryUnlockCostType"); }
    int gloryUnlockCostValue() const { return get<int>("gloryUnlockCostValue"); }
    int gloryUnlockCostNum() const { return get<int>("gloryUnlockCostNum"); }
    int pos() const { return get<int>("pos"); }
    /// Takes its new state from a reply.
    void SetInfoFromServer(const Dictionary& reply) const { call("SetInfoFromServer", reply); }
};

class FunBuildController {
public:
    /// Levels beyond the highest one of the main city.
    static int getMainCityHonorLv() { return host().call<int>("getMainCityHonorLv"); }
    static int getMainCityLv() { return host().call<int>("getMainCityLv"); }
    /// Id of the highest building of a type; 0 when there is none.
    static int getMaxLvBuildByType(int type) { return host().call<int>("getMaxLvBuildByType", type); }
    /// Empty when the building does not stand.
    static FunBuildInfo getFunbuildForLua(int buildingId) {
        return host().call<FunBuildInfo>("getFunbuildForLua", buildingId);
    }
    /// The id of the building of a type at a place of the city.
    static int getBuildKey(int type, int pos) { return host().call<int>("getBuildKey", type, pos); }
    static FunBuildInfo getFunBuildInfoByUuid(std::string_view uuid) {
        return host().call<FunBuildInfo>("getFunBuildInfoByUuid", uuid);
    }
    /// Takes the city's view to a building.
    static void moveToBuildByBuildType(int type, std::optional<bool> isSpecial = {}) {
        host().call("moveToBuildByBuildType", type, isSpecial);
    }
    /// True while a special building is still locked.
    static bool checkSpeBuildLock(SpecialBuilding building) { return host().call<bool>("checkSpeBuildLock", building); }
    /// The player has entered the city in this run.
    static void setIsFirst(bool first) { host().call("setIsFirst", first); }
    /// Ids of the buildings that are being built or upgraded.
    static Array getCurBuildingUpingBuildId() { return host().call<Array>("getCurBuildingUpingBuildId"); }
    /// Ids of the statuses that the city can have, in the order in which they are shown.
    static Array getCityItemStatus() { return host().call<Array>("getCityItemStatus"); }
    /// True while an effect of items of this type lasts.
    static bool getGoodsDurationByItemType(int type) { return host().call<bool>("getGoodsDurationByItemType", type); }
    static bool isExistBuildByTypeLv(int type, int level) {
        return host().call<bool>("isExistBuildByTypeLv", type, level);
    }
    /// The level is a whole one: the highest ordinary level and the stars on top of it.
    static bool isExistBuildByTypeStarnum(int type, int level) {
        return host().call<bool>("isExistBuildByTypeStarnum", type, level);
    }
    static int getBuildNumByTypeStarnum(int type, int stars) {
        return host().call<int>("getBuildNumByTypeStarnum", type, stars);
    }
    /// Id of the building that should get its next stars; 0 when there is none.
    static int getMaxStarnumBuildByType(int type, int stars) {
        return host().call<int>("getMaxStarnumBuildByType", type, stars);
    }
    /// Every building of the city.
    static std::vector<FunBuildInfo> curBuildsInfo() {
        std::vector<FunBuildInfo> buildings;
        const Value all = host().get("curBuildsInfo");
        for (const Value& building : all.array()) buildings.emplace_back(building);
        for (const auto& [id, building] : all.dictionary()) buildings.emplace_back(building);
        return buildings;
    }
    /// The buildings of one type.
    static std::vector<FunBuildInfo> ofType(int type) {
        constexpr int kBuildingsOfType = 1000;
        std::vector<FunBuildInfo> buildings;
        for (const auto& [id, building] : HostRef::named("GlobalData").get<Dictionary>("imperialInfo")) {
            if (Value(id).integer() / kBuildingsOfType == type) buildings.emplace_back(building);
        }
        return buildings;
    }
    /// Buildings of this type may gain stars.
    static bool checkOpenUpstar(int type) { return host().call<bool>("checkOpenUpstar", type); }
    static bool building_Miracle_open() { return host().get<int>("building_Miracle_open") != 0; }
    /// What a star costs of a resource after everything that lowers it.
    static double getBuildFinalResCost(double base, int type, int level, int stars, int resource) {
        return host().call<double>("getBuildFinalResCost", base, type, level, stars, resource);
    }
    /// Starts the next star. False when the host refuses; its gold pays for what is missing or for all of the time.
    static bool startUpStar(int buildingId, int gold, bool buysMissing) {
        constexpr int kStar = 1;
        return host().call<bool>("startUpFunBuild", buildingId, gold, buysMissing, kStar);
    }
    /// Ends the work on a building for gold.
    static bool costCD(int buildingId, int gold) { return host().call<bool>("costCD", buildingId, "", gold); }
    /// What the city makes of a resource in an hour, by the host's name such as "oriWoodPreH".
    static double outputPerHour(std::string_view name) { return host().get<double>(name); }
    /// For how many seconds a building queue is rented at a time, and for how much gold.
    static double building_base_k8() { return host().get<double>("building_base_k8"); }
    static int building_base_k9() { return host().get<int>("building_base_k9"); }
    /// Main-city levels from which iron and stone are there.
    static int building_base_k3() { return host().get<int>("building_base_k3"); }
    static int building_base_k4() { return host().get<int>("building_base_k4"); }
    /// What the buildings add to an effect.
    static double getBuildingEffectByType(std::string_view effectId) {
        return host().call<double>("getBuildingEffectByType", effectId);
    }
    /// Whether the investment bank has offers.
    static void setInvestBankState(bool hasOffers) { host().call("setInvestBankState", hasOffers); }

private:
    static HostRef host() { return HostRef::named("FunBuildController"); }
};
