// The report of a challenge: who fought, and what each blow did.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/ecs/HeroConst.h"

struct BattleMemberInfo {
    /// The row of a hero or a monster.
    std::string m_objTableId;
    CampType m_camp = CampType::Monster;
    int m_seatIdx = 0;
    int m_level = 0;
    double m_maxHp = 0;
    /// When the replay begins.
    double m_curHp = m_maxHp;
};

/// By seat.
using CampInfos = std::map<int, BattleMemberInfo>;

struct EmbattleInfo {
    CampInfos m_playerCampInfos;
    CampInfos m_monsterCampInfos;
};

struct AffectObjsInfo {
    CampType m_camp = CampType::Monster;
    int m_seatIdx = 0;
    /// What the server says is left of him; the replay subtracts the damage itself.
    double m_remainHp = 0;
    /// 1 or more for a critical hit.
    double m_isCri = 0;
    double m_damage = 0;
};

struct StageInfo {
    CampType m_attackCamp = CampType::Monster;
    int m_attackSeatIdx = 0;
    int m_attackTargetSeatIdx = 0;
    /// At least one; the first is shown.
    std::vector<AffectObjsInfo> m_affectObjsInfos;
};

struct RoundInfo {
    std::vector<StageInfo> m_stageInfos;
};
