// The tower in which heroes fight from layer to layer.
#pragma once

#include "host/HostObject.h"
#include "host/Value.h"

class HeroTowerController {
public:
    /// Stamina that it takes to sweep one layer.
    static int cleanNeedEnerge() { return host().get<int>("cleanNeedEnerge"); }
    /// Layers that can be swept now.
    static int getCanCleanLayerNum() { return host().call<int>("getCanCleanLayerNum"); }
    /// Above 0 while the player's VIP level has some left that cost nothing.
    static int getCleanVipLeftTimes() { return host().call<int>("getCleanVipLeftTimes"); }
    /// Challenges that can be bought now, and what they cost in gold.
    static int getCleanCanBuyTimes() { return host().call<int>("getCleanCanBuyTimes"); }
    static int getCleanCanBuyMoney() { return host().call<int>("getCleanCanBuyMoney"); }
    /// Takes a reply in.
    static void updateHeroTowerData(const Dictionary& reply) { host().call("updateHeroTowerData", reply); }

private:
    static HostRef host() { return HostRef::named("HeroTowerController"); }
};
