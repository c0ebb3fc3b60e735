// Plays the report of a challenge: everybody enters, and the blows follow one another until the outcome is shown.
#pragma once

#include <vector>

#include "game/empireHero/battle/FightScene.h"
#include "game/empireHero/battle/HeroRoundFight.h"
#include "host/Value.h"

class HeroChallengeController;
class Node;

class HeroChallengeScene : public FightScene {
public:
    using Seats = std::vector<Node*>;

    /// `challenge` owns it. The places of the screen, six a camp, and the layer of its blood bars.
    HeroChallengeScene(const HeroChallengeController& challenge, Seats heroSeats, Seats monsterSeats,
                       Node* bloodBarLayer);

    void startFight();
    void update(float dt);
    /// What Msg_Animation_Play_End tells.
    void onCallBackAnimationFinished(const Array& params);
    /// Shows the outcome, once.
    void stopFight();
    /// 0 while the fighters enter, below 0 when the fight is over.
    int getCurRoundIdx() const { return m_curRoundIdx; }

    std::string getEntityId(int seat, CampType camp) const override;

private:
    void onFightFinished() override { stopFight(); }
    void addFighter(const BattleMemberInfo& member);
    void resetRounds();
    void beginRounds();
    void updateBloodBar(float dt);

    const HeroChallengeController& challenge_;
    Seats m_heroSeats, m_monsterSeats;
    Node* m_bloodBarLayer;
    /// Seconds that are left for the fighters to enter.
    float entering_ = 0;
    bool isShown_ = false;
};
