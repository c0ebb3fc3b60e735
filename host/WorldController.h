// What is known about the world map: its tiles, marches and clock.
#pragma once

#include <optional>
#include <string>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/WorldCityType.h"

/// A city or another object on a tile.
class CityInfo : public HostRef {
public:
    using HostRef::HostRef;

    int cityIndex() const { return get<int>("cityIndex"); }
    WorldCityType cityType() const { return get<WorldCityType>("cityType"); }
    /// What a `LuaNewTile` is.
    WorldCityType luaType() const { return get<WorldCityType>("luaType"); }
    int tileServerId() const { return get<int>("tileServerId"); }
    /// What the server tells of the tile; each kind has one of the two, the second all texts. Empty when there is none.
    Dictionary getLuaData() const { return call<Dictionary>("getLuaData"); }
    Dictionary getLuaMap() const { return call<Dictionary>("getLuaMap"); }
    /// The owner of a fortress, and his alliance; empty without one.
    std::string playerName() const { return get<std::string>("playerName"); }
    std::string allianceId() const { return get<std::string>("allianceId"); }
    std::string leagueAsn() const { return get<std::string>("leagueAsn"); }
    /// In map points.
    std::optional<Vec2> GetPositionInMap() const {
        const auto place = call<Dictionary>("GetPositionInMap");
        if (!place.has("x") || !place.has("y")) return {};
        return Vec2{static_cast<float>(place.number("x")), static_cast<float>(place.number("y"))};
    }
    /// The player who lives there.
    HostRef getPlayerInfo() const { return call<HostRef>("getPlayerInfo"); }
};

/// What a march does at a fortress.
enum class MarchMethodType : int {
    CIVILIZATION_DEF = 60,
    CIVILIZATION_AID = 61,
    CIVILIZATION_ATTACK = 62,
};

/// A kind of monster on the world map.
class MonsterInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string getName() const { return call<std::string>("getName"); }
    /// Empty when it has none.
    std::string getLevel() const { return call<std::string>("getLevel"); }
    /// The frame that shows its bust; empty when there is none.
    std::string getBustFrame() const { return call<std::string>("getBustFrame"); }
};

class WorldController {
public:
    /// Empty for an unknown one.
    static MonsterInfo getMonsterInfoById(const ItemId& id) {
        return host().call<MonsterInfo>("getMonsterInfoById", id);
    }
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
    /// The map is not to open at a monster.
    static void forgetMonsterPoint() { host().set("addMonsterPoint", -1); }
    /// Empty when there is nothing on the tile.
    static CityInfo getCityInfoByIndex(int index) { return host().call<CityInfo>("getCityInfoByIndex", index); }

    /// The world clock, in milliseconds.
    static double getTime() { return host().call<double>("getTime"); }
    static int currentStamine() { return host().get<int>("currentStamine"); }
    /// As the server tells it, with when it last counted.
    static void setCurrentStamine(int stamina) { host().set("currentStamine", stamina); }
    static void setLastStamineTime(double time) { host().set("lastStamineTime", time); }
    static int getCurrentMarchCount() { return host().call<int>("getCurrentMarchCount"); }
    static int getMaxMarchCount() { return host().call<int>("getMaxMarchCount"); }
    /// Says that no more marches can leave.
    static void showMarchAlert(int most) { host().call("showMarchAlert", most); }
    /// Lets the player send troops to a tile: from the popup of a tile of the neutral land as kind 1.
    static void openMarchDeploy(int index, int kind = 0) { host().call("openMarchDeploy", index, kind); }
    /// The same for a fortress. `most` soldiers may go there; 0 sets no limit.
    static void openMarchDeploy(int index, int most, MarchMethodType kind) {
        host().call("openMarchDeploy", index, 1, most, kind);
    }
    static void openScoutView(int index) { host().call("openScoutView", index); }
    /// The player's march that is stationed on a tile; empty for none.
    static std::string isSelfMarchAtCityIndex(int index) {
        return host().call<std::string>("isSelfMarchAtCityIndex", index);
    }
    /// The player's march that stands on a tile, or that is on its way there; empty for none.
    static std::string getMyMarchUuidAtIndex(int index) {
        return host().call<std::string>("getMyMarchUuidAtIndex", index);
    }
    static std::string getMyMarchUuidToIndex(int index) {
        return host().call<std::string>("getMyMarchUuidToIndex", index);
    }

    // Places. A tile's point lies in the node that moves as the map does, and on the window's layer.
    static NodePtr getMapNode() { return host().call<NodePtr>("getMapNode"); }
    static Vec2 getViewPointByTilePoint(Vec2 tile) {
        return toVec(host().call<Dictionary>("getViewPointByTilePoint", toPoint(tile)));
    }
    static Vec2 getTilePointByViewPoint(Vec2 place) {
        return toVec(host().call<Dictionary>("getTilePointByViewPoint", toPoint(place)));
    }
    static Vec2 getInLayerPoint(Vec2 tile) { return toVec(host().call<Dictionary>("getInLayerPoint", toPoint(tile))); }
    /// A city may stand there.
    static bool isCanRelocationTile(Vec2 tile) { return host().call<bool>("isCanRelocationTile", toPoint(tile)); }
    static Dictionary toPoint(Vec2 at) { return {{"x", at.x}, {"y", at.y}}; }
    static Vec2 toVec(const Dictionary& point) {
        return {static_cast<float>(point.number("x")), static_cast<float>(point.number("y"))};
    }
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
    /// The player is on that server now.
    static bool isInSelfServer(int serverId) { return host().call<bool>("isInSelfServer", serverId); }
    /// The map belongs to several kingdoms.
    static bool isInCrossMap() { return host().call<bool>("isInCrossMap"); }

private:
    static HostRef host() { return HostRef::named("WorldController"); }
};
