// A challenge that the server has fought: its report and its outcome. The replay and the popup after it keep their own.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "game/empireHero/battle/HeroRoundFight.h"
#include "host/Value.h"

class HeroChallengeScene;
class Node;

class HeroChallengeController {
public:
    HeroChallengeController();
    ~HeroChallengeController();

    /// Forgets the report.
    void reset();
    /// Takes the answer in, with the award and the new state of the idle battle, and opens the replay.
    void processBeginChallenge(const Dictionary& reply);
    /// The report and the outcome alone.
    void takeReport(const Dictionary& reply);

    /// Builds the replay on the places of a screen, six a camp, with the layer of its blood bars, and starts it.
    void initScene(const std::vector<Node*>& heroSeats, const std::vector<Node*>& monsterSeats, Node* bloodBarLayer);
    /// Nothing before the replay.
    const std::shared_ptr<HeroChallengeScene>& getScene() const { return m_scene; }

    const CampInfos& getCampInfos(CampType camp) const;
    const std::vector<RoundInfo>& roundInfos() const { return m_roundInfos; }

    struct Result {
        bool win = false;
        Array reward;
    };
    /// Nothing before the report.
    std::optional<Result> tempBattleResult;
    /// The items of the award, which fly to the bag; other rewards are only counted.
    Array wonItems() const;

private:
    void takeFighters(const Array& fighters);
    RoundInfo processRound(const Dictionary& round) const;

    EmbattleInfo m_embattleInfo;
    std::vector<RoundInfo> m_roundInfos;
    std::shared_ptr<HeroChallengeScene> m_scene;
};
