/*
 * Decides whether an effect that depends on the war events holds at this moment. One table ties
 * effect numbers to a stage of the expedition and a place, and both the list given to the host and
 * the check itself are drawn from it, so a new row serves both. The effect of neutral land stands
 * outside the table, since it depends on the server alone.
 */
#include "game/fortress/effectValue.h"

#include "game/controller/ActivityController.h"
#include "game/fortress/FortressController.h"
#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"

namespace {

enum class Place { Anywhere, OwnKingdom, EnemyKingdom };

// The default place lets a row leave it out: {894, kGathering} holds only while the player is in
// his own kingdom.
struct Condition {
    int effect;
    FortressController::Stage stage;
    Place place = Place::OwnKingdom;
};

// A number may stand here once only, because the search stops at its first row and would never
// reach a second.
constexpr Condition conditions[] = {
    {894, FortressController::kGathering},
    {895, FortressController::kGathering},
    {896, FortressController::kTraining},
    {897, FortressController::kTraining},
    {898, FortressController::kResearch},
    {899, FortressController::kResearch},
    {900, FortressController::kMonsters},
    {901, FortressController::kThroneBattle},
    {902, FortressController::kThroneBattle, Place::EnemyKingdom},
    {903, FortressController::kThroneBattle},
    {904, FortressController::kThroneBattle, Place::EnemyKingdom},
    {905, FortressController::kThroneBattle},
    {906, FortressController::kThroneBattle, Place::EnemyKingdom},
    {907, FortressController::kThroneBattle, Place::Anywhere},
    {908, FortressController::kThroneBattle, Place::Anywhere},
    {909, FortressController::kThroneBattle},
    {910, FortressController::kThroneBattle, Place::EnemyKingdom},
    {911, FortressController::kThroneBattle, Place::Anywhere},
    {912, FortressController::kThroneBattle},
    {913, FortressController::kThroneBattle, Place::EnemyKingdom},
    {914, FortressController::kThroneBattle, Place::Anywhere},
    {915, FortressController::kThroneBattle, Place::Anywhere},
};
constexpr int kNeutralLandEffect = 2091;

bool isAt(Place place) {
    if (place == Place::Anywhere) return true;
    const int kingdom =
        place == Place::OwnKingdom ? FortressController::getMyOwnServerId() : expedition().getTargetServerId();
    // A kingdom of 0 counts as unknown. Without that test, an unset target would match a current
    // server that is 0 as well.
    return kingdom != 0 && kingdom == GlobalData::playerInfo().currentServerId();
}

}  // namespace

void fixFuncCorrelationEffNum() {
    // The neutral land effect has no row in the table, so it is put in by hand before the others.
    Array effects{kNeutralLandEffect};
    for (const Condition& condition : conditions) effects.add(condition.effect);
    GlobalData::setAllFunCorrelationEffNum(effects);
}

bool isSpeEffNumConditionOk(int effect) {
    if (effect == kNeutralLandEffect) return GlobalData::isOnNeutralServer();
    for (const Condition& condition : conditions) {
        if (condition.effect != effect) continue;
        // The first matching row gives the final answer. For example, 902 needs activity 57155
        // open, the throne battle running and the player on the target server; at home during the
        // same battle it is false.
        return ActivityController::isActivityOpen("57155") && expedition().getCurStage() == condition.stage &&
               isAt(condition.place);
    }
    // Numbers without a row end here, so false can also mean that the effect has no condition at
    // all.
    return false;
}
