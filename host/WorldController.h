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
    /// On the map of another type of server.
    static Value getPointByMapTypeAndIndex(int index, int serverType) {
        return host().call("getPointByMapTypeAndIndex", index, serverType);
    }
    static int getIndexByPoint(const Value& point) { return host().call<int>("getIndexByPoint", point); }
    /// Where the player's city stands: its "x" and "y".
    static HostRef selfPoint() { return host().get<HostRef>("selfPoint"); }
    static int selfIndex() { return getIndexByPoint(host().get("selfPoint")); }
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
    /// The boss that the player chooses a tile for, and the tile that is proposed; -1 for none.
    static void setAllianceBossPutId(const std::string& bossId) { host().set("allianceBossPutId", bossId); }
    static void setAddMonsterPoint(int tileIndex) { host().set("addMonsterPoint", tileIndex); }
    /// Searches for a kind of tile: how many the player may make, and has made.
    static int maxSearchCount() { return host().get<int>("maxSearchCount"); }
    static int resSearchCount() { return host().get<int>("resSearchCount"); }
    static void setResSearchCount(int count) { host().set("resSearchCount", count); }
    /// Where a war for the kingdom stands.
    static int getKingActivityStateByType(int type) { return host().call<int>("getKingActivityStateByType", type); }

    /// Where the player last went by typing a position: "lastInputX", "lastInputY" and "lastInputZ" for the kingdom.
    static int lastInput(std::string_view name) {
        constexpr int kNever = -1;
        return host().get(name).integer(kNever);
    }
    static void setLastInput(std::string_view name, int number) { host().set(name, number); }
    static int currentMapType() { return host().get<int>("currentMapType"); }
    /// Sides of a kind of map, in tiles.
    static int getMapXByType(int mapType) { return host().call<int>("getMapXByType", mapType); }
    static int getMapYByType(int mapType) { return host().call<int>("getMapYByType", mapType); }
    /// The player may go to that kingdom.
    static bool isServerListed(int serverId) {
        return host().get<Dictionary>("m_serverListMap").has(std::to_string(serverId));
    }
    /// The map belongs to several kingdoms.
    static bool isInCrossMap() { return host().call<bool>("isInCrossMap"); }

private:
    static HostRef host() { return HostRef::named("WorldController"); }
};
