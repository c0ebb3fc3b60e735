// A round of a fight: its attacks, one after the other.
#pragma once

#include <memory>
#include <vector>

#include "game/empireHero/battle/Stage.h"

class Round : public Component {
public:
    /// With one stage at least.
    Round(FightScene& scene, const std::vector<StageData>& stages);

    /// 0 before the first stage, -1 after the last.
    int getCurStageIdx() const { return m_curStageIdx; }
    bool isFinished() const { return m_curStageIdx == kOver; }
    /// Nothing before the first and after the last.
    Stage* currentStage();

    void onEnable() override { nextStage(); }
    void update(float dt) override;

private:
    static constexpr int kOver = -1;

    bool nextStage();

    std::vector<std::unique_ptr<Stage>> m_stages;
    /// From 1.
    int m_curStageIdx = 0;
};
