/*
 * Plays one blow. Opening the stage starts both animations and applies the damage; update then
 * waits until each party has reported the end of its animation or the time has run out; closing it
 * returns a replay's fighters to idle, or lets the idle fight's beaten target fall.
 */
#include "game/empireHero/battle/Stage.h"

#include <algorithm>
#include <cmath>

#include "game/ecs/World.h"
#include "game/empireHero/battle/FightScene.h"
#include "host/Value.h"

Stage::Stage(FightScene& scene, const StageData& data) : scene_(scene), data_(data) {
    const bool bySeat = isAutoFightWorking();
    // In a replay, a blow within one camp leaves a single entry, so the first of the two
    // animations to end finishes the wait.
    m_seatsPlayFinished[bySeat ? data.attackSeatId : static_cast<int>(data.attackCamp)] = false;
    m_seatsPlayFinished[bySeat ? data.beattackSeatId : static_cast<int>(data.beattackCamp)] = false;
}

void Stage::setSeatPlayFinished(int party, bool finished) {
    if (auto* found = findIn(m_seatsPlayFinished, party)) *found = finished;
}

bool Stage::allSeatPlayFinished() const {
    return std::ranges::all_of(m_seatsPlayFinished, [](const auto& party) { return party.second; });
}

void Stage::update(float dt) {
    if (!isEnabled()) return;
    m_timeLength -= dt;
    // Ending early goes through the clock as well, so Round has just timeOut to ask.
    if (allSeatPlayFinished()) zeroTimeOut();
}

void Stage::updateDamage() {
    // Heroes at their training can't be hurt.
    if (isAutoFightWorking() && data_.beattackSeatId < kMonsterSeatIdxBegin) return;
    Entity* const target = World::getInstance().getEntity(scene_.getEntityId(data_.beattackSeatId, data_.beattackCamp));
    if (!target || !target->lc || std::isnan(data_.damage)) return;
    target->lc->addHp(-data_.damage);
    if (target->bbc) target->bbc->showDamageText(data_.damage, data_.isCri);
}

void Stage::onEnable() {
    using namespace enumAnimationStatus;
    scene_.playAnimation(data_.attackSeatId, data_.attackCamp, attack, false);
    // Must come before the check for death below, which picks the falling animation by the hit
    // points that are left.
    updateDamage();
    // The idle fight's target falls when the stage closes.
    const bool falls = !isAutoFightWorking() && scene_.isEntityDied(data_.beattackSeatId, data_.beattackCamp);
    scene_.playAnimation(data_.beattackSeatId, data_.beattackCamp, falls ? dead : damage, false);
}

void Stage::onDisable() {
    using namespace enumAnimationStatus;
    const bool isDied = scene_.isEntityDied(data_.beattackSeatId, data_.beattackCamp);
    if (isAutoFightWorking()) {
        if (isDied) scene_.playAnimation(data_.beattackSeatId, data_.beattackCamp, dead, false);
        return;
    }
    scene_.playAnimation(data_.attackSeatId, data_.attackCamp, idle, true);
    // A dead fighter is left lying; idle would put him back on his feet.
    if (!isDied) scene_.playAnimation(data_.beattackSeatId, data_.beattackCamp, idle, true);
}
