// Sends the player's troops to a building on the world map, to station in it, to repair it or to support it.
#pragma once

#include "host/HostObject.h"

class YuanJunTipView {
public:
    /// `kind`: what stands on the tile, a `WorldCityType`, which kingdom buildings tell as their "type".
    static void openYuanYunView(int tileIndex, int kind) {
        HostRef::named("YuanJunTipView").call("openYuanYunView", tileIndex, kind, 0);
    }
};
