/*
 * Works out what training or curing takes in resources, fine iron, time and gold. ofTraining
 * starts from one kind of soldier and a number, ofCure adds up the weak soldiers that are picked.
 * Both record the player's stock at the time of the call, so a price has to be made anew when the
 * stock or the choice changes. The resources stand in the order wood, stone, iron, food, and
 * missing reads them by position.
 */
#include "game/Glory6/TroopPrice.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "game/Glory6/Glory6Manager.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"

TroopPrice TroopPrice::ofTraining(const std::string& armyId, std::int64_t count, const std::string& buildUuid) {
    constexpr int kLuckyDay = 453;
    constexpr double kLeast = 0.001;
    const ArmyInfo army = ArmyInfo::byId(armyId);
    const ResourceInfo held = GlobalData::resourceInfo();
    const auto number = static_cast<double>(count);
    // The lower limit keeps the price above zero however strong the effect: 0.3 leaves a share of
    // 0.7, while 1.2 would leave -0.2 and gives 0.001 instead.
    const double share = std::max(kLeast, 1 - Glory6Manager::getTrainResEffect(buildUuid));
    const double reduction =
        isFunOpenByKey("p6_luckyday_training") ? CCCommonUtilsForLua::getEffectValueByNum(kLuckyDay) : 0;
    const auto row = [&](int type, double each, double stock) {
        // At 100 each, 50 soldiers and a share of 0.8, need is 4000. A reduction of 25 changes
        // only asked, to portion(4000, 75), and the missing amount is counted from asked.
        const double need = exact(each * number * share);
        return Resource{type, need, reduction > 0 ? portion(need, 100 - reduction) : need, stock};
    };
    TroopPrice price;
    price.resources = {row(WorldResourceType::Wood, army.wood(), held.totalWood()),
                       row(WorldResourceType::Stone, army.stone(), held.totalStone()),
                       row(WorldResourceType::Iron, army.iron(), held.totalIron()),
                       row(WorldResourceType::Food, army.food(), held.totalFood())};
    // Rounded up, so that a fraction costs a whole piece.
    price.fineIron = static_cast<std::int64_t>(std::ceil(portion(number, army.fine_iron())));
    price.fineIronHeld = ToolController::getToolInfoByIdForLua(kFineIron).getCNT();
    price.seconds = Glory6Manager::getTrainTime(armyId, count, buildUuid);
    return price;
}

TroopPrice TroopPrice::ofCure() {
    const ResourceInfo held = GlobalData::resourceInfo();
    std::int64_t wood = 0, stone = 0, iron = 0, food = 0, seconds = 0;
    TroopPrice price;
    for (const std::string& id : glory().getWeakListData()) {
        const std::int64_t count = glory().weakArmy(id)->picked();
        wood += Glory6Manager::getCureWood(id, count);
        stone += Glory6Manager::getCureStone(id, count);
        iron += Glory6Manager::getCureIron(id, count);
        food += Glory6Manager::getCureFood(id, count);
        seconds += Glory6Manager::getCureTime(id, count);
        price.fineIron += Glory6Manager::getCureItem(id, count);
    }
    // Curing has no lucky day's reduction, so need and asked are the same.
    const auto row = [](int type, std::int64_t need, double stock) {
        return Resource{type, static_cast<double>(need), static_cast<double>(need), stock};
    };
    price.resources = {
        row(WorldResourceType::Wood, wood, held.totalWood()), row(WorldResourceType::Stone, stone, held.totalStone()),
        row(WorldResourceType::Iron, iron, held.totalIron()), row(WorldResourceType::Food, food, held.totalFood())};
    price.fineIronHeld = ToolController::getToolInfoByIdForLua(kFineIron).getCNT();
    price.seconds = static_cast<double>(seconds);
    return price;
}

int TroopPrice::Resource::gold() const {
    // Without a shortage the conversion isn't called and the resource costs no gold.
    return missing() > 0 ? static_cast<int>(CCCommonUtilsForLua::getResGlodByType(type, missing())) : 0;
}

MissingResources TroopPrice::missing() const {
    // Rounded up, so that the amount covers the whole shortage: 10.2 becomes 11.
    const auto amount = [this](std::size_t i) { return static_cast<std::int64_t>(std::ceil(resources[i].missing())); };
    return {.food = amount(3), .wood = amount(0), .iron = amount(2), .stone = amount(1)};
}

int TroopPrice::goldForMissing() const {
    int gold = 0;
    for (const Resource& resource : resources) gold += resource.gold();
    return gold;
}

int TroopPrice::goldForAll(std::optional<int> queueType) const {
    return CCCommonUtilsForLua::getGoldByTime(seconds, queueType) + goldForMissing();
}
