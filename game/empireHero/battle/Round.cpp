/*
 * Runs a round's stages in order: enabling the round opens the first, and update moves on when the
 * current one's time is up.
 */
#include "game/empireHero/battle/Round.h"

Round::Round(FightScene& scene, const std::vector<StageData>& stages) {
    for (const StageData& stage : stages) m_stages.push_back(std::make_unique<Stage>(scene, stage));
}

Stage* Round::currentStage() { return m_curStageIdx > 0 ? m_stages[m_curStageIdx - 1].get() : nullptr; }

bool Round::nextStage() {
    // The old stage closes before the next opens; otherwise its return to idle would override the
    // new blow's animations.
    if (Stage* const stage = currentStage()) stage->enable(false);
    if (m_curStageIdx >= static_cast<int>(m_stages.size())) return false;
    ++m_curStageIdx;
    currentStage()->enable(true);
    return true;
}

void Round::update(float dt) {
    Stage* const stage = isEnabled() ? currentStage() : nullptr;
    if (!stage) return;
    stage->update(dt);
    if (stage->timeOut() && !nextStage()) m_curStageIdx = kOver;
}
