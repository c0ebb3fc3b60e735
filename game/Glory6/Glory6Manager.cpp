/*
 * Takes in what the login tells of the new army and answers questions about its buildings, its
 * size and its upkeep. initConfig() fills the settings, the weakened soldiers and the clock for
 * lacking food, and purge() clears everything but the settings. The static methods keep nothing:
 * they work out their answer from the host's buildings, armies and effects at each call. Those
 * about size and upkeep share getNewArmysInfo(), so they count the same armies.
 */
#include "game/Glory6/Glory6Manager.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GameClock.h"

// Types 1 and 2 give 0, types 7 and 8 give 3; 0 or 9 gives nothing.
std::optional<int> armPair(int armType) {
    return armType >= 1 && armType <= 8 ? std::optional((armType - 1) / 2) : std::nullopt;
}

// An id of 0 or less counts as no building. The empty record lets callers test the result or read
// its level without a special case.
FunBuildInfo highestBuilding(int type) {
    const int id = FunBuildController::getMaxLvBuildByType(type);
    return id > 0 ? FunBuildController::getFunbuildForLua(id) : FunBuildInfo();
}

// Starts from a fresh object and carries over only the settings, so a member added later is reset
// without a change here.
void Glory6Manager::purge() {
    Glory6Manager next;
    next.settings_ = settings_;
    *this = std::move(next);
}

// Each block is read only when the login has it, so settings from an earlier login survive one
// that leaves them out.
void Glory6Manager::initConfig(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("week_info")) {
        const Dictionary week = config.dictionary("week_info");
        const auto number = [&](std::string_view key) {
            // NaN stands for a missing number, which keeps "not set" apart from a real 0.
            const double value = week.number(key, NAN);
            return std::isnan(value) ? std::nullopt : std::optional(value);
        };
        settings_.weakInterval = number("k1");
        settings_.weakPermillage = number("k2");
    }
    if (config.has("p6_arms")) {
        const Dictionary arms = config.dictionary("p6_arms");
        settings_.strenItemId = arms.text("k1");
        settings_.strenCost = arms.integer("k2");
        settings_.strenAddK2 = arms.integer("k3");
        settings_.strenExp = arms.number("k4");
        settings_.strenAddK4 = arms.number("k5");
        settings_.strenTopMaxLevel = arms.integer("k7");
    }
    for (const Dictionary& army : login.array("weakling").records()) takeIn(army, false);
    if (login.has("weaknessTime")) {
        lackOfFood_ = std::ceil(secondsOf(login["weaknessTime"]));
        // Both clocks start at the same moment that the lack of food refers to; a later start
        // would lose time, an earlier one count it twice.
        countsFrom_ = lastTick_ = getWorldTime();
    }
}

// p6_all is the main switch: while it is off, every key asked about here is closed.
bool Glory6Manager::isFunOpenByKey(std::string_view key) {
    return CCCommonUtilsForLua::isFunOpenByKey("p6_all") && CCCommonUtilsForLua::isFunOpenByKey(key);
}

// True only for a building with exactly five stars that has both an unlock type and a value and is
// not unlocked yet.
bool Glory6Manager::isNeedUnlock(std::string_view buildingUuid) {
    const FunBuildInfo building = FunBuildController::getFunBuildInfoByUuid(buildingUuid);
    constexpr int kStars = 5;
    if (building.starNum() != kStars) return false;
    if (building.gloryUnlockType().empty() || building.gloryUnlockValue().empty()) return false;
    return !building.gloryUnlock();
}

bool Glory6Manager::isNewArmyBuildUnlock() {
    const FunBuildInfo barracks = highestBuilding(FUN_BUILD_NEWARMY);
    if (!barracks) return false;
    // A barracks with neither type nor value has no condition to meet and counts as unlocked.
    return (barracks.gloryUnlockType().empty() && barracks.gloryUnlockValue().empty()) || barracks.gloryUnlock();
}

int Glory6Manager::getNewArmyFactoryLv() { return highestBuilding(FUN_BUILD_NEWARMY).level(); }

std::int64_t Glory6Manager::getNewArmysTotal() {
    std::int64_t total = 0;
    for (const ArmyInfo& army : getNewArmysInfo()) total += army.free() + army.march();
    return total;
}

std::vector<ArmyInfo> Glory6Manager::getNewArmysInfo() {
    std::vector<ArmyInfo> armies;
    for (const auto& [id, record] : ArmyInfo::armyList()) {
        if (fieldOf(id, "new_arms") == "1") armies.emplace_back(record);
    }
    // Smaller armies come first: they get the room in the cure building.
    std::sort(armies.begin(), armies.end(), [](const ArmyInfo& a, const ArmyInfo& b) {
        const auto key = [](const ArmyInfo& army) {
            // The pair compares the size first and the id as a number second, so armies of equal
            // size keep a fixed order.
            return std::pair(army.free() + army.march(), Value(army.armyId()).integer64());
        };
        return key(a) < key(b);
    });
    return armies;
}

// Each army costs upkeep times soldiers, cut first by the general effects and then by the effect
// of its pair, 2804 to 2807. 100 soldiers with upkeep 2, a general cut of 20 and a pair cut of 10
// need 100 * 2 * 0.8 * 0.9 = 144. The general share may fall to 0, while the pair's factor stops
// at 0.01.
int Glory6Manager::getNewArmsTotalUpkeep() {
    constexpr int kUpkeepEffect = 64, kNewArmyUpkeepEffect = 2024, kFirstPairEffect = 2804;
    const double reduction = CCCommonUtilsForLua::getEffectValueByNum(kUpkeepEffect) +
                             CCCommonUtilsForLua::getEffectValueByNum(kNewArmyUpkeepEffect);
    const double share = std::max(0.0, 1 - reduction / 100);
    double food = 0;
    for (const ArmyInfo& army : getNewArmysInfo()) {
        const auto pair = armPair(Value(fieldOf(army.armyId(), "arm")).integer());
        const double ofPair = pair ? CCCommonUtilsForLua::getEffectValueByNum(kFirstPairEffect + *pair) : 0;
        food +=
            army.upkeep() * share * std::max(0.01, 1 - ofPair / 100) * static_cast<double>(army.free() + army.march());
    }
    // Rounded up once for the sum and not per army: two armies of 0.4 each cost 1, not 2.
    return Value(std::ceil(exact(food))).integer();
}
