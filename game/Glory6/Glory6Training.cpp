// The new army's manager: how many soldiers are trained at a time, how long that takes and what it needs.
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/Glory6/Glory6Manager.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonText.h"
#include "host/ToolController.h"

namespace {

/// An effect of the new army that each pair of its kinds has a number of its own for.
double pairEffect(const std::string& armyId, int first) {
    // Only the new army has these effects; for other soldiers the addition is 0.
    if (fieldOf(armyId, "new_arms") != "1") return 0;
    const auto pair = armPair(ArmyInfo::byId(armyId).armType());
    // The pair is an offset from the first effect: 2016 and pair 2 give effect 2018. What is
    // tested is whether there is a pair, so pair 0 counts and gives the first effect itself.
    return pair ? CCCommonUtilsForLua::getEffectValueByNum(first + *pair) : 0;
}

}  // namespace

void Glory6Manager::syncArmyTrain(const std::string& armyId, std::int64_t num) {
    if (const ArmyInfo army = ArmyInfo::byId(armyId)) army.setTrain(num);
}

double Glory6Manager::getTrainNumEffectByArmyId(const std::string& armyId) {
    constexpr int kFirstPairEffect = 2016;
    return pairEffect(armyId, kFirstPairEffect);
}

double Glory6Manager::getTrainSpeedEffectByArmyId(const std::string& armyId) {
    constexpr int kFirstPairEffect = 2020, kAllKinds = 2037;
    // Tested here as well, because the effect for all kinds is added outside pairEffect() and
    // would otherwise reach other soldiers too.
    if (fieldOf(armyId, "new_arms") != "1") return 0;
    return pairEffect(armyId, kFirstPairEffect) + CCCommonUtilsForLua::getEffectValueByNum(kAllKinds);
}

std::int64_t Glory6Manager::getTrainMax(int buildId, const std::string& armyId) {
    // The addition may be a fraction and is rounded down only with the sum: 500 and 12.7 give 512.
    // A negative sum becomes 0.
    const double most = FunBuildController::getFunbuildForLua(buildId).para2() + getTrainNumEffectByArmyId(armyId);
    return std::max<std::int64_t>(0, Value(std::floor(most)).integer64());
}

std::int64_t Glory6Manager::getDefaultTrainNum(int buildId, const std::string& armyId) {
    const std::int64_t most = getTrainMax(buildId, armyId);
    const double forHundred = ArmyInfo::byId(armyId).fine_iron();
    // A kind that needs no iron can be trained to the full; this also keeps a zero out of the
    // division below.
    if (forHundred <= 0) return most;
    const double held = ToolController::getToolInfoByIdForLua(kFineIron).getCNT();
    // The need is given for a hundred soldiers: 250 held at 20 for a hundred would do for 1250,
    // which is then cut to the most that can be trained.
    return std::min(most, static_cast<std::int64_t>(portion(held, 100, forHundred)));
}

double Glory6Manager::getTrainTime(const std::string& armyId, std::int64_t num, std::string_view buildUuid) {
    constexpr int kSpeed = 66, kSpeedInKingdom = 301;
    const ArmyInfo army(ArmyInfo::armyList()[armyId]);
    // An unknown kind takes no time at all, so a 0 here doesn't mean that the training is instant.
    if (!army) return 0;
    double buildings = 0;
    // All buildings of both types count, not just the one that trains; buildUuid matters only for
    // the first speed effect below. The two types keep their share in different fields.
    for (const FunBuildInfo& barracks : FunBuildController::ofType(FUN_BUILD_BARRACK)) buildings += barracks.para2();
    for (const FunBuildInfo& barracks : FunBuildController::ofType(FUN_BUILD_NEWARMY)) buildings += barracks.para3();
    const double speed = CCCommonUtilsForLua::getEffectValueByNum(kSpeed, buildUuid) +
                         CCCommonUtilsForLua::getEffectValueByNum(kSpeedInKingdom) +
                         getTrainSpeedEffectByArmyId(armyId);
    // Buildings and effects shorten the time one after the other, so they multiply: 100 from each
    // leaves a quarter of the time, where a single sum would leave a third.
    return portion(portion(static_cast<double>(num) * army.seconds(), 100, 100 + buildings), 100, 100 + speed);
}

double Glory6Manager::getTrainResEffect(std::string_view buildUuid) {
    constexpr int kCheaper = 167;
    // The effect is in percent and is returned as a share, so 15 becomes 0.15. With a building's
    // uuid the effect is asked for that building.
    return (buildUuid.empty() ? CCCommonUtilsForLua::getEffectValueByNum(kCheaper)
                              : CCCommonUtilsForLua::getEffectValueByNum(kCheaper, buildUuid)) /
           100;
}

Glory6Manager::Science Glory6Manager::getTrainScienceInfo(const std::string& armyId) {
    const auto parts = CCCommonUtilsForLua::splitString(ArmyInfo::byId(armyId).science(), ";");
    // Without a first piece there is no science to name, and parts[0] below is read only once it
    // is known to exist. "900;3" gives "900" and 3.
    if (pieceAt(parts, 0).empty()) return {};
    return {parts[0], Value(pieceAt(parts, 1)).integer()};
}
