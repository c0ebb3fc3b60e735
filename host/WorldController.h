// What is known about the world map: its tiles, marches and clock.
#pragma once

#include "host/HostObject.h"

/// A city or another object on a tile.
class CityInfo : public HostRef {
public:
    using HostRef::HostRef;

    int cityIndex() const { return get<int>("cityIndex"); }
    /// The player who lives there.
    HostRef getPlayerInfo() const { return call<HostRef>("getPlayerInfo"); }
};

class WorldController {
public:
    static Value getPointByIndex(int index) { return host().call("getPointByIndex", index); }
    static int getIndexByPoint(const Value& point) { return host().call<int>("getIndexByPoint", point); }
    /// Where the player's city stands: its "x" and "y".
    static HostRef selfPoint() { return host().get<HostRef>("selfPoint"); }
    static int selfIndex() { return getIndexByPoint(selfPoint()); }
    /// The tile of the player's city.
    static int getSelfCityIndex() { return host().call<int>("getSelfCityIndex"); }
    /// Something waits to be placed as soon as the map is there.
    static void setHasPlaceData() { host().set("beHasPlaceData", true); }
    /// Empty when there is nothing on the tile.
    static CityInfo getCityInfoByIndex(int index) { return host().call<CityInfo>("getCityInfoByIndex", index); }

    /// The world clock, in milliseconds.
    static double getTime() { return host().call<double>("getTime"); }
    static int currentStamine() { return host().get<int>("currentStamine"); }
    static int getCurrentMarchCount() { return host().call<int>("getCurrentMarchCount"); }
    /// The tile whose menu opens when the map has moved there.
    static void setOpenTargetIndex(int index) { host().set("openTargetIndex", index); }
    /// What the next tile is picked for: a hero's resource skill (5 or 6).
    static void setOpenAddResourceType(int type) { host().set("openAddResourceType", type); }
    /// Where a war for the kingdom stands.
    static int getKingActivityStateByType(int type) { return host().call<int>("getKingActivityStateByType", type); }

private:
    static HostRef host() { return HostRef::named("WorldController"); }
};
