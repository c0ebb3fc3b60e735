// The player's neutral land: what the server says of its phase, of his load there and of the miracle, and the way there
// and back.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "host/ServerType.h"
#include "host/Value.h"

class NeutralLandManager : public Controller<NeutralLandManager> {
public:
    /// The miracle belongs to the land, and the rest is the game's.
    void purge() {
        m_curLoad = m_addLoad = 0;
        m_effect = {};
    }
    /// Both take the keys that are there and keep the rest.
    void refreshData(const Dictionary& data);
    void refreshMiracleData(const Dictionary& data);
    void initData(const Dictionary& login) { refreshData(login); }

    /// The host takes the player there and back. Whoever is away from home already has to go home first.
    static void enterNeutralLand(int serverId);
    static void leaveNeutralLand();
    /// Who has gone home needs a rest before he enters again.
    static void askToGoHome();
    /// Who stands in a watch tower. "neutraltower_get_data" brings the answer.
    static void getTowerDetail(int worldId, const std::string& towerUuid);

    /// What the player can carry home, with a bonus in percent.
    static double loadLimit(double bonus);
    /// What the neutral land's buffs add to an effect.
    double effect(int effectId) const;
    /// The defence of the miracle at a moment.
    MiracleDefence miracle() const {
        return {m_miracleState, m_miracleDef, m_miracleMaxDef, m_miracleStartTime, m_miracleUpdateTime};
    }

    /// What he carries, and a bonus to what he can carry, in percent.
    double m_curLoad = 0;
    double m_addLoad = 0;
    NeutralLandState m_state = NeutralLandInit;
    /// Records with "id" and "value".
    Array m_effect;
    double m_miracleMaxDef = 0;
    double m_miracleDef = 0;
    KingdomMiracleState m_miracleState = KingdomMiracleState::Protecting;
    double m_miracleSpeed = 0;
    /// When the miracle's present change began and when it ends, in seconds.
    double m_miracleStartTime = 0;
    double m_miracleUpdateTime = 0;
    /// How many seconds pass before a player who left may enter again. When that is stands in `ActivityController`.
    double m_neutralEnterCD = 0;

private:
    void takeMiracle(const Dictionary& data, const std::string& prefix);
};

inline NeutralLandManager& neutralLand() { return NeutralLandManager::getInstance(); }
