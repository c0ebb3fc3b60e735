// Levels and items of the VIP system.
#pragma once

#include "host/HostObject.h"
#include "host/ItemId.h"

class VipUtil {
public:
    /// The player has the higher VIP.
    static bool isSVIP() { return host().call<bool>("isSVIP"); }
    static int getVipLevel(int points) { return host().call<int>("getVipLevel", points); }
    static int getMaxPoint() { return host().call<int>("getMaxPoint"); }
    /// SVIP points that the highest SVIP level needs: what the player has above them is spent in the SVIP store.
    static int getMaxSpoint() { return host().call<int>("getMaxSpoint"); }
    /// One less than there are SVIP levels to show.
    static int getSvipShowLevel() { return host().call<int>("getSvipShowLevel"); }
    static bool isVipPointId(const ItemId& id) { return host().call<bool>("isVipPointId", id); }
    static bool isSvipPointId(const ItemId& id) { return host().call<bool>("isSvipPointId", id); }
    static bool isVipTimeId(const ItemId& id) { return host().call<bool>("isVipTimeId", id); }
    static bool isSvipTimeId(const ItemId& id) { return host().call<bool>("isSvipTimeId", id); }

private:
    static HostRef host() { return HostRef::named("VipUtil"); }
};
