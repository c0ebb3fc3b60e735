/*
 * Works out the hourly income of one resource: the castle's base output with its bonus, plus the
 * output of each building of the matching type. A table links the resource to its output field,
 * effect and building type, and a resource outside it yields 0. The castle level is not looked at
 * in the sum, so callers must ask isIncomeLocked themselves.
 */
#include "game/city/CityIncome.h"

#include "CommonLib/Format.h"
#include "game/hero/HeroOffice.h"
#include "host/BuildingType.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/ResourceType.h"

namespace {

/// Where a resource comes from: the castle's own output, its bonus, and the buildings that make more of it.
struct Source {
    int resource;
    const char* output;
    int effect;
    int building;
};
constexpr Source kSources[] = {
    {WorldResourceType::Wood, "oriWoodPreH", 50, FUN_BUILD_WOOD},
    {WorldResourceType::Food, "oriFoodPreH", 53, FUN_BUILD_FOOD},
    {WorldResourceType::Iron, "oriIronPreH", 52, FUN_BUILD_IRON},
    {WorldResourceType::Stone, "oriStonePreH", 51, FUN_BUILD_STONE},
};

}  // namespace

int incomeUnlockLevel(int resource) {
    if (resource == WorldResourceType::Iron) return FunBuildController::building_base_k3();
    if (resource == WorldResourceType::Stone) return FunBuildController::building_base_k4();
    return 0;
}

// A castle exactly at the unlock level already has the resource.
bool isIncomeLocked(int resource) { return FunBuildController::getMainCityLv() < incomeUnlockLevel(resource); }

double cityIncome(int resource) {
    double sum = 0;
    for (const Source& source : kSources) {
        if (source.resource != resource) continue;
        const double base = FunBuildController::outputPerHour(source.output);
        const double bonus = CCCommonUtilsForLua::getEffectValueByNum(source.effect);
        sum = base + portion(base, bonus);
        for (const FunBuildInfo& building : FunBuildController::curBuildsInfo()) {
            if (building.type() != source.building) continue;
            const double output = building.para(1).number();
            const double boostEnds = building.get<double>("effectTime");
            // A running boost adds the output a second time, raised by the castle's bonus instead
            // of the hero's. With output 200, bonus 20 and hero effect 10 that is 240 + 220 = 460,
            // and 220 once the boost has ended.
            if (boostEnds > 0 && boostEnds > getWorldTime()) sum += portion(output, 100 + bonus);
            sum += portion(output, 100 + getHeroEffectValue(source.effect, building.uuid()));
        }
    }
    return exact(sum);
}
