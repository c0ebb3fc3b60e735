// A challenge that the server has fought: its report and its outcome. The replay and the popup after it keep their own.
#pragma once

#include <memory>
#include <vector>

#include "game/empireHero/battle/HeroRoundFight.h"
#include "host/Value.h"

class HeroChallengeController {
public:
    /// Takes the answer in, with the award and the new state of the idle battle.
    void processBeginChallenge(const Dictionary& reply);
    /// The report and the outcome alone.
    void takeReport(const Dictionary& reply);

    const CampInfos& getCampInfos(CampType camp) const;
    const std::vector<RoundInfo>& roundInfos() const { return m_roundInfos; }

    struct Result {
        bool win = false;
        Array reward;
    };
    Result tempBattleResult;
    /// The items of the award, which fly to the bag; other rewards are only counted.
    Array wonItems() const;

private:
    void takeFighters(const Array& fighters);
    RoundInfo processRound(const Dictionary& round) const;

    EmbattleInfo m_embattleInfo;
    std::vector<RoundInfo> m_roundInfos;
};
