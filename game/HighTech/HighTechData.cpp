/*
 * Works out what a research's next level requires, costs and gives, and checks that against what
 * the player has. The present level picks a row id from lvDetailReference, detail() reads that
 * row, and the condition getters parse its text into maps which the checks and gold prices walk.
 * Resource amounts pass through the price effects first, so check, price and display agree. No
 * result is kept: each call reckons anew from level, effects and stock.
 */
#include "game/HighTech/HighTechData.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/HighTech/HighTechController.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"

namespace {

using CCCommonUtilsForLua::getEffectValueByNum;

struct Resource {
    const char* field;
    int type;
    int cheaper;  ///< the effect that lowers it alone
};
constexpr Resource kResources[] = {{"wood", WorldResourceType::Wood, 768},
                                   {"food", WorldResourceType::Food, 769},
                                   {"iron", WorldResourceType::Iron, 770},
                                   {"stone", WorldResourceType::Stone, 771}};

double numberOf(const std::string& text) { return Value(text).number(); }

/// "a;b|c;d" as pairs; entries without a second part are left out.
std::vector<std::pair<std::string, int>> pairsOf(const std::string& list) {
    std::vector<std::pair<std::string, int>> pairs;
    for (const auto& parts : splitRows(list, "|", ";")) {
        // Parts after the second are ignored, and the cast cuts a fraction off the number.
        if (parts.size() >= 2) pairs.emplace_back(parts[0], static_cast<int>(numberOf(parts[1])));
    }
    return pairs;
}

}  // namespace

std::string HighTechData::field(std::string_view name) const { return fieldOf(itemId, name); }

std::string HighTechData::detail(std::string_view name) const {
    // At the highest level there is no such row, so this gives empty text instead of looking up an
    // empty id.
    const std::string row = getCurDetailId();
    return row.empty() ? "" : fieldOf(row, name);
}

void HighTechData::updateServerData(const Dictionary& science) {
    // An empty answer leaves level and finishTime as they were.
    if (science.empty()) return;
    level = science.integer("level");
    // isStudying() compares this with getWorldTime(), so it has to be on the same clock.
    finishTime = changeTime(secondsOf(science["endtime"]));
}

int HighTechData::getMaxLv() const { return static_cast<int>(numberOf(field("max_lv"))); }

int HighTechData::place(std::size_t part) const {
    const auto parts = splitString(field("position"), ";");
    return parts.size() < 2 || parts[part].empty() ? 1 : static_cast<int>(numberOf(parts[part]));
}

std::vector<std::string> HighTechData::getRelatedIds() const {
    const std::string related = field("relation");
    return related.empty() ? std::vector<std::string>() : splitString(related, ";");
}

bool HighTechData::isStudying() const { return finishTime > getWorldTime(); }

// Other researches matter only before the first level: from level 1 on, an unmet science condition
// holds back the next level but no longer locks the research.
bool HighTechData::isLocked() const { return getIsHide() || (level <= 0 && !isScienceConditionOK()); }

double HighTechData::share(int ofLevel) const {
    const int highest = getMaxLv();
    return highest > 0 ? static_cast<double>(ofLevel) / highest : 0;
}

std::string HighTechData::percent(int ofLevel) const {
    // Rounds half up: level 3 of 8 is 37.5, shown as 38%.
    return numberText(std::floor(share(ofLevel) * 100 + 0.5)) + "%";
}

std::string HighTechData::getDetailIdByLevel(int ofLevel) const {
    // The highest level has a row for its effects but no next level to pay for, so it is refused
    // here, though getEffectNumValueByLv() accepts it.
    if (ofLevel < 0 || ofLevel >= getMaxLv()) return {};
    return valueIn(lvDetailReference, ofLevel);
}

std::map<int, int> HighTechData::getUpBuildingCondition() const {
    constexpr int kLevels = 100;
    std::map<int, int> needed;
    for (const std::string& entry : splitString(detail("building_condition"), ";")) {
        if (entry.empty()) continue;
        // Type and level share one number, the level in the last two digits: 400012 means type
        // 400000 at level 12. A type listed twice keeps its last level.
        const int building = static_cast<int>(numberOf(entry));
        needed[building - building % kLevels] = building % kLevels;
    }
    return needed;
}

std::map<std::string, int> HighTechData::getUpScienceCondition() const {
    std::map<std::string, int> needed;
    for (const auto& [research, ofLevel] : pairsOf(detail("science_condition"))) needed[research] = ofLevel;
    return needed;
}

std::map<int, int> HighTechData::getUpGoodsCondition() const {
    constexpr int kResearchStone = 210090, kFewerStones = 767;
    std::map<int, int> needed;
    for (const auto& [id, wanted] : pairsOf(detail("item"))) {
        const int item = static_cast<int>(numberOf(id));
        const int fewer = item == kResearchStone ? static_cast<int>(getEffectValueByNum(kFewerStones)) : 0;
        // The effect takes a fixed count off this one item: 10 wanted with 3 fewer needs 7. At 3
        // wanted nothing remains, and the item drops out of both the rows and the check.
        if (wanted - fewer > 0) needed[item] = wanted - fewer;
    }
    return needed;
}

double HighTechData::getUpResReduceEffectByType(int resource, bool isIgnoreLuckyDayEffect) {
    constexpr int kCheaper = 521, kMuchCheaper = 2095, kLuckyDay = 522;
    constexpr double kLeast = 0.01;
    const auto own = std::find_if(std::begin(kResources), std::end(kResources),
                                  [&](const Resource& each) { return each.type == resource; });
    // These reductions add up: 10, 5 and 5 leave 80, a factor of 0.8. The lucky day is then
    // applied to what they leave, not added to them. The lower bound keeps the factor above zero
    // even if they reach 100 together.
    double left = 100 - getEffectValueByNum(kCheaper) - getEffectValueByNum(kMuchCheaper);
    if (own != std::end(kResources)) left -= getEffectValueByNum(own->cheaper);
    if (!isIgnoreLuckyDayEffect) left = portion(left, 100 - getEffectValueByNum(kLuckyDay));
    return std::max(left / 100, kLeast);
}

std::map<int, double> HighTechData::resources(bool isIgnoreLuckyDayEffect) const {
    std::map<int, double> needed;
    for (const Resource& resource : kResources) {
        const double base = numberOf(detail(resource.field));
        // A base of 1 or less counts as no cost and gets no entry. The test looks at the base
        // alone, so a cost of 50 at factor 0.01 stays in the map with amount 0.
        if (base > 1)
            needed[resource.type] =
                std::floor(exact(base * getUpResReduceEffectByType(resource.type, isIgnoreLuckyDayEffect)));
    }
    return needed;
}

// The level goes unchanged to either lookup; the maximum is not subtracted for stars.
bool HighTechData::hasBuilding(int type, int buildingLevel) {
    return buildingLevel > GlobalData::MaxBuildLv() ? FunBuildController::isExistBuildByTypeStarnum(type, buildingLevel)
                                                    : FunBuildController::isExistBuildByTypeLv(type, buildingLevel);
}

bool HighTechData::isBuildingConditionOK() const {
    // An empty map passes, since all_of holds for no elements; the other three checks share this.
    return std::ranges::all_of(getUpBuildingCondition(),
                               [](const auto& building) { return hasBuilding(building.first, building.second); });
}

bool HighTechData::isScienceConditionOK() const {
    return std::ranges::all_of(getUpScienceCondition(), [](const auto& research) {
        return sciences().isHaveScienceByScienceIdLevel(research.first, research.second);
    });
}

bool HighTechData::isResourceConditionOK() const {
    return std::ranges::all_of(getUpResourceCondition(), [](const auto& resource) {
        return CCCommonUtilsForLua::isEnoughResourceByType(resource.first, static_cast<std::int64_t>(resource.second));
    });
}

bool HighTechData::isGoodsConditionOK() const {
    return std::ranges::all_of(getUpGoodsCondition(), [](const auto& item) {
        return ToolController::getToolInfoByIdForLua(item.first).getCNT() >= item.second;
    });
}

// None of the four asks whether the highest level is reached or a research is running, so callers
// have to test that themselves.
bool HighTechData::isAllConditionOK() const {
    return isBuildingConditionOK() && isScienceConditionOK() && isResourceConditionOK() && isGoodsConditionOK();
}

bool HighTechData::isThisScienceOk(const std::string& researchId) const {
    // Held in a local because findIn() gives a pointer into it, which the return line still reads.
    const auto needed = getUpScienceCondition();
    const auto* level = findIn(needed, researchId);
    const HighTechData* research = sciences().getScienceDataById(researchId);
    return !level || !research || research->level >= *level;
}

double HighTechData::getBaseResearchTime() const { return numberOf(detail("time_research")); }

double HighTechData::getResearchTime() const {
    constexpr int kFaster = 520, kMuchFaster = 2094, kHoursLess = 775;
    constexpr double kLeast = 3;
    const double speed = 100 + getEffectValueByNum(kFaster) + getEffectValueByNum(kMuchFaster);
    // Speed effects add up and divide the time, then whole hours come off. 36000 seconds at speed
    // 200 is 18000, and one hour less makes 14400. The bound catches results below 3 seconds,
    // negative ones included.
    return std::max(portion(getBaseResearchTime(), 100, speed) - getEffectValueByNum(kHoursLess) * SEC_OF_HOUR, kLeast);
}

double HighTechData::getCDResourceGold() const {
    double gold = 0;
    for (const auto& [resource, amount] : getUpResourceCondition()) {
        const double missing = amount - CCCommonUtilsForLua::getCurResourceByType(resource);
        // Each kind is priced on its own, so a surplus of one does not make up for a lack of
        // another.
        if (missing > 0) gold += CCCommonUtilsForLua::getResGlodByType(resource, missing);
    }
    return gold;
}

double HighTechData::getInstanteGold() const {
    return CCCommonUtilsForLua::getGoldByTime(getResearchTime()) + getCDResourceGold();
}

double HighTechData::getOriginGold() const {
    return CCCommonUtilsForLua::getMGoldByTime(getResearchTime()) + getCDResourceGold();
}

double HighTechData::getNextPowerBuff() const { return numberOf(detail("power")); }

std::map<int, double> HighTechData::getEffectNumValueByLv(int ofLevel) const {
    const auto* row = findIn(lvDetailReference, ofLevel);
    if (ofLevel <= 0 || ofLevel > getMaxLv() || !row) return {};
    const auto numbers = splitString(fieldOf(*row, "effect"), ";");
    const auto values = splitString(fieldOf(*row, "value"), ";");
    // Effects and values are paired by position: "101;102" with "5;8" gives 5 for 101 and 8 for
    // 102. Lists of unequal length can't be matched, so none is used.
    if (numbers.size() != values.size()) return {};
    std::map<int, double> effects;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        if (!numbers[i].empty() && !values[i].empty())
            effects[static_cast<int>(numberOf(numbers[i]))] = numberOf(values[i]);
    }
    return effects;
}

std::string HighTechData::getBuffParaStrByLevel(int ofLevel) const {
    const auto effects = getEffectNumValueByLv(ofLevel);
    // The map is sorted, so the value shown belongs to the lowest effect number, not to the first
    // one configured.
    return numberText(effects.empty() ? 0 : effects.begin()->second) + (field("show") == "1" ? "%" : "");
}
