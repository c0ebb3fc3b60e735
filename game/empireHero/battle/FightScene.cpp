/*
 * Leads a fight through its rounds by an index that counts from 1. setRounds only loads the rounds
 * and puts the index back to 0, so update does nothing until nextRound is called. From then on
 * each update ticks the current round and moves to the next when it has finished.
 */
#include "game/empireHero/battle/FightScene.h"

#include "game/ecs/World.h"

void FightScene::playAnimation(int seat, CampType camp, std::string_view status, bool loop) const {
    const Entity* const fighter = World::getInstance().getEntity(getEntityId(seat, camp));
    if (fighter && fighter->ac) fighter->ac->playAnimation(status, loop);
}

bool FightScene::isEntityDied(int seat, CampType camp) const {
    const Entity* const fighter = World::getInstance().getEntity(getEntityId(seat, camp));
    return fighter && fighter->lc && fighter->lc->isDied();
}

void FightScene::setRounds(const std::vector<std::vector<StageData>>& rounds) {
    m_rounds.clear();
    m_curRoundIdx = 0;
    for (const auto& stages : rounds) {
        if (!stages.empty()) m_rounds.push_back(std::make_unique<Round>(*this, stages));
    }
}

Round* FightScene::currentRound() const { return m_curRoundIdx > 0 ? m_rounds[m_curRoundIdx - 1].get() : nullptr; }

Stage* FightScene::currentStage() const {
    Round* const round = currentRound();
    return round ? round->currentStage() : nullptr;
}

bool FightScene::nextRound() {
    if (Round* const round = currentRound()) round->enable(false);
    if (m_curRoundIdx >= static_cast<int>(m_rounds.size())) return false;
    ++m_curRoundIdx;
    currentRound()->enable(true);
    return true;
}

bool FightScene::isFinished() const { return !m_rounds.empty() && m_rounds.back()->isFinished(); }

void FightScene::update(float dt) {
    Round* const round = currentRound();
    if (!round) return;
    round->update(dt);
    // With the index at -1 currentRound gives nothing, so the next update returns early and
    // onFightFinished isn't called again on every tick.
    if (round->isFinished() && !nextRound()) m_curRoundIdx = kOver;
    if (isFinished()) onFightFinished();
}
