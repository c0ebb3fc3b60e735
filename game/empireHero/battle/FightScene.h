// A fight that is being shown: its rounds in their order, and its fighters in the World. The screen that shows it owns it,
// ticks it and tells it which animations have ended.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/ecs/HeroConst.h"
#include "game/empireHero/battle/Round.h"

class FightScene {
public:
    virtual ~FightScene() = default;

    virtual std::string getEntityId(int seat, CampType camp) const = 0;
    void playAnimation(int seat, CampType camp, std::string_view status, bool loop) const;
    /// False for somebody who isn't there.
    bool isEntityDied(int seat, CampType camp) const;

    void update(float dt);
    /// True when the last round is over; never of a fight without rounds.
    bool isFinished() const;

protected:
    /// Empty rounds are left out: nothing would ever end them.
    void setRounds(const std::vector<std::vector<StageData>>& rounds);
    /// Nothing before the first and after the last.
    Round* currentRound() const;
    Stage* currentStage() const;
    /// False when there is none.
    bool nextRound();
    /// The last blow has fallen.
    virtual void onFightFinished() = 0;

    static constexpr int kOver = -1;
    /// From 1; 0 before the first round.
    int m_curRoundIdx = 0;

private:
    std::vector<std::unique_ptr<Round>> m_rounds;
};
