// One attack of a fight: the blow, what it does, and how long everybody waits for it.
#pragma once

#include <map>

#include "game/ecs/Component.h"
#include "game/ecs/HeroConst.h"

class FightScene;

struct StageData {
    int attackSeatId = 0;
    int beattackSeatId = 0;
    /// What the target loses; no number for a blow that does nothing.
    double damage = 0;
    /// None in the idle fight, whose fighters are told apart by their seats.
    CampType attackCamp = CampType::None;
    CampType beattackCamp = CampType::None;
    bool isCri = false;
};

class Stage : public Component {
public:
    /// `scene` outlives it.
    Stage(FightScene& scene, const StageData& data);

    /// A party's animation has ended: a seat of the idle fight, a camp of a replay. Others are ignored.
    void setSeatPlayFinished(int party, bool finished);
    bool allSeatPlayFinished() const;
    bool timeOut() const { return m_timeLength <= 0; }
    void zeroTimeOut() { m_timeLength = 0; }
    void setDamage(double damage) { data_.damage = damage; }
    bool isAutoFightWorking() const { return data_.attackCamp == CampType::None; }

    void onEnable() override;
    void onDisable() override;
    void update(float dt) override;

private:
    void updateDamage();

    FightScene& scene_;
    StageData data_;
    /// Nobody is waited for any longer than this.
    float m_timeLength = 5;
    std::map<int, bool> m_seatsPlayFinished;
};
