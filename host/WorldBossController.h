// Bosses on the world map.
#pragma once

#include "host/HostObject.h"

class WorldBossInfo : public HostRef {
public:
    using HostRef::HostRef;
    /// Above 0 while the boss stands on the map.
    int state() const { return get<int>("m_BossState"); }
    int tileIndex() const { return get<int>("m_BossIndex"); }
};

class WorldBossController {
public:
    static bool exists() { return static_cast<bool>(host()); }
    static WorldBossInfo getBossInfoByType(int type) {
        return host().call<HostRef>("getBossInfoByType", type).get<WorldBossInfo>("m_bossInfo");
    }
    /// Wall points an hour that a boss burns of the city on a tile; 0 for none.
    static double getCityFireRate(int tileIndex) { return host().call<double>("getCityFireRate", tileIndex); }

private:
    static HostRef host() { return HostRef::named("WorldBossController"); }
};
