// `SceneController` with the world map, and `WorldController`. Tiles are records by index, marches records by uuid.
#include <algorithm>
#include <map>
#include <random>
#include <utility>

#include "engine/Label.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/SceneController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/Tables.h"
#include "local/game/LordSkills.h"
#include "local/game/MarchScreen.h"
#include "local/game/Marches.h"
#include "local/game/MiniMap.h"
#include "local/game/TileMenus.h"
#include "local/game/WorldMap.h"

namespace {

constexpr int kTilesInRow = WorldTiles::kSide;

Dictionary toPoint(Vec2 at) { return {{"x", at.x}, {"y", at.y}}; }
Vec2 fromPoint(const Dictionary& point) {
    return {static_cast<float>(point.number("x")), static_cast<float>(point.number("y"))};
}

// Other lands are seen in two ways. A watched kingdom is read straight from `lands` and leaves the
// player's own records in place, while `changeLand` swaps the records in `data` for those of the
// land shown.
class World : public LocalObject {
public:
    World(LocalHost& host, std::weak_ptr<WorldMap> map)
        : LocalObject("WorldController"), host_(host), map_(std::move(map)), tiles_(host) {
        for (const char* records : {"tiles", "m_marchInfo"}) data.set(records, Dictionary());
        data.set("allianceBossPutId", "");
        // World time is in seconds and is given out in milliseconds, the unit in which the
        // marches' "endStamp" is compared.
        offer("getTime", [this] { return static_cast<std::int64_t>(host_.worldTime() * 1000); });
        offer("getPointByIndex", [](int index) {
            // Indexes count from 1, row by row: 1 is (0, 0) and `kTilesInRow` + 1 is (0, 1). Zero
            // and negative indexes are taken as 1.
            const int tile = std::max(1, index) - 1;
            return Dictionary{{"x", tile % kTilesInRow}, {"y", tile / kTilesInRow}};
        });
        // Every map has the same width here.
        offer("getPointByMapTypeAndIndex", [this](int index) {
            const Value tile[] = {index};
            return call("getPointByIndex", tile);
        });
        offer("getSelfCityIndex", [this] {
            const Value point[] = {data["selfPoint"]};
            return call("getIndexByPoint", point);
        });
        offer("getIndexByPoint", [](const Dictionary& point) {
            // The reverse of `getPointByIndex`. The product is made in 64 bits, and the 1 at the
            // end keeps index 0 free to mean no tile.
            return std::int64_t{point.integer("y")} * kTilesInRow + point.integer("x") + 1;
        });
        for (const char* side : {"getMapXByType", "getMapYByType"}) offer(side, [] { return kTilesInRow; });
        offer("getCityInfoByIndex", &World::tileAt);
        // The map is held weakly here, so the answer is null once it is gone.
        offer("getMapNode", [this] { return map_.expired() ? nullptr : map_.lock()->map(); });
        offer("getViewPointByTilePoint",
              [](const Dictionary& tile) { return toPoint(WorldTiles::placeOf(fromPoint(tile))); });
        offer("getTilePointByViewPoint",
              [](const Dictionary& place) { return toPoint(WorldTiles::tileAt(fromPoint(place))); });
        // Without a map there is nothing to convert by, and the tile comes back unchanged.
        offer("getInLayerPoint", [this](const Dictionary& tile) {
            const auto map = map_.lock();
            return map ? toPoint(map->map()->convertToWorldSpace(WorldTiles::placeOf(fromPoint(tile)))) : tile;
        });
        offer("getMonsterInfoById", [this](const std::string& id) -> Value {
            const Dictionary row = host_.configuration().row("world_monster", id);
            if (row.empty()) return {};
            return Dictionary{
                {"getName", host_.text(row.text("name"))}, {"getLevel", row["level"]}, {"getBustFrame", row["bust"]}};
        });
        offer("isCanRelocationTile", [this](const Dictionary& point) {
            const int x = point.integer("x"), y = point.integer("y");
            const int index = WorldTiles::indexOf(x, y);
            // The point must be on the map before its index is used. Then the tile must have no
            // info of its own, and `buildingAt` must not assign it to another index.
            return WorldTiles::isOnMap(x, y) && !tileAt(index) &&
                   WorldTiles::buildingAt(index, data.dictionary("tiles")) == index;
        });
        order("openMarchDeploy", [this](int index, int, int most) {
            const HostRef world = HostRef::named("WorldController");
            // The checks go in this order: no march leaves while another kingdom is watched, then
            // the limit on marches counts, then the screen opens. Without sample data a march is
            // sent straight away.
            if (data.boolean("isWatching")) {
                host_.hint(host_.text("host_too_far"));
            } else if (host_.hasSampleData() &&
                       world.call<int>("getCurrentMarchCount") >= world.call<int>("getMaxMarchCount")) {
                host_.hint(host_.text("host_marches_full"));
            } else if (host_.hasSampleData()) {
                openMarchScreen(host_, index, most);
            } else {
                MarchSoldiers soldiers;
                // A `most` of 0 sets no limit; a positive one can only lower the default count.
                if (most > 0) soldiers.count = std::min(soldiers.count, most);
                sendMarch(host_, index, soldiers);
            }
        });
        order("openScoutView", [this](int index) { sendScouts(host_, index); });
        order("moveCity", &World::moveCity);
        order("callBack", [this](const std::string& uuid) { callMarchBack(host_, uuid); });
        order("showMarchAlert", [this](int) { host_.hint(host_.text("host_marches_full")); });
        offer("getWorldMarchInfoByUuid",
              [this](const std::string& uuid) { return data.dictionary("m_marchInfo")[uuid]; });
        // Own marches that have arrived and still stand on a tile count as well as those on the
        // way.
        offer("getCurrentMarchCount", [this] {
            const Dictionary marches = data.dictionary("m_marchInfo");
            return static_cast<int>(std::count_if(marches.begin(), marches.end(), isOwn));
        });
        // The answer is the march's uuid rather than a yes or no, and empty text stands for none.
        offer("isSelfMarchAtCityIndex", [this](int index) { return marchTo(index, true); });
        offer("changeLand", &World::changeLand);
        // "tiles" or "m_marchInfo" of the player's kingdom, wherever he is.
        offer("atHome", [this](const std::string& records) {
            // The empty name is home. While another land is shown, home's records lie in `lands`,
            // except the marches if he only looks: those were not moved, so they are still found
            // in `data`.
            const Dictionary left = data.dictionary("lands").dictionary("");
            return land_.empty() || !left.has(records) ? data[records] : left[records];
        });
        offer("isInSelfServer",
              [this](int server) { return server == host_.player().record().integer("selfServerId"); });
        offer("getCityOwnerTypeByIndex", &World::ownerOf);
        offer("lookAround", &World::lookAround);
        offer("getMyMarchUuidToIndex", [this](int index) { return marchTo(index, false); });
        offer("getMyMarchUuidAtIndex", [this](int index) { return marchTo(index, true); });
    }

    // The reactions run before the value is stored. Those that depend on the map coming to rest
    // only set a timer here and do their work later.
    void setProperty(std::string_view name, Value value) override {
        if (name == "beHasPlaceData" && value.boolean()) startPlacing();
        if (name == "openTargetIndex" && value.integer() > 0) openTarget(value.integer());
        // Type 0 is a valid resource, so a value that is no number must read as -1 to be left out.
        if (name == "openAddResourceType" && value.integer(-1) >= 0 && host_.hasSampleData())
            choosePlace(host_, value.integer());
        if (name == "allianceBossPutId" && !value.text().empty()) host_.hint(host_.text("host_choose_place"));
        LocalObject::setProperty(name, std::move(value));
    }

private:
    /// The map of another kingdom while its server is watched, from `lands`; otherwise nothing.
    Dictionary watchedTiles() const {
        // Empty also when the other kingdom has no tiles in `lands`; callers then treat the player
        // as being at home.
        const Dictionary player = host_.player().record();
        const int server = player.integer("currentServerId");
        if (server == player.integer("selfServerId")) return {};
        return data.dictionary("lands").dictionary("kingdom" + std::to_string(server)).dictionary("tiles");
    }

    /// Whoever leaves the map has seen enough of the other kingdom.
    void lookAround(bool isOnMap) {
        Dictionary player = host_.player().record();
        // Leaving the map puts the server back to the player's own. This must come before `isAway`
        // is worked out, which then turns false.
        if (!isOnMap && !watchedTiles().empty()) player.set("currentServerId", player["selfServerId"]);
        // So has whoever thought better of calling the alliance's boss.
        if (!isOnMap) data.set("allianceBossPutId", "");
        const bool isAway = !watchedTiles().empty();
        // This is called at each change of scene and each jump to a tile, so the map is redrawn
        // only when watching begins or ends.
        if (data.boolean("isWatching") == isAway) return;
        data.set("isWatching", isAway);
        if (const auto map = map_.lock()) map->closeMenu();
        // The home land is drawn only if neither another land nor another kingdom is shown.
        tiles_.setLand(land_.empty() && !isAway);
        host_.postNotification(MSG_MAP_UPDATE);
    }

    Value tileAt(int index) {
        // The player's city doesn't stand in a watched kingdom, so 0 is passed as the home index,
        // which matches no tile.
        if (const Dictionary watched = watchedTiles(); !watched.empty()) return tiles_.infoAt(index, watched, 0);
        Dictionary records = data.dictionary("tiles");
        const std::string name = std::to_string(index);
        // A guardian stands as long as it was called for.
        const Dictionary guardian = records.dictionary(name).dictionary("getLuaData");
        // "et" is the second at which the guardian's time ends. Its record is removed when the
        // tile is next asked for, which leaves the tile free without a timer.
        if (host_.hasSampleData() && guardian.has("et") && guardian.number("et") < host_.worldTime())
            records.remove(name);
        const int home = call("getSelfCityIndex", {}).integer();
        // The player's city needs no record among the tiles: its info is put together from his own
        // record. A record that does exist at that index goes first.
        if (host_.hasSampleData() && home == index && !records.has(name)) {
            const Dictionary player = host_.player().record();
            return tiles_.infoAt(
                index,
                {{name,
                  Dictionary{{"cityType", 1}, {"isOwn", true}, {"name", player["name"]}, {"getPlayerInfo", player}}}},
                home);
        }
        return tiles_.infoAt(index, records, home);
    }

    /// Once the map has come to rest at the player's city, the feature layer hears that it can begin.
    void startPlacing() {
        constexpr float kSeconds = 0.5f;
        if (!host_.hasSampleData()) return;
        host_.timers().scheduleOnce(
            [this] {
                // The player may have left the map during the half second. The flag then stays set
                // and no event is fired.
                if (HostRef::named("SceneController").call<int>("getCurrentSceneId") != SCENE_ID_WORLD) return;
                // The flag is cleared before the event, so whoever handles it finds the placing
                // already taken up.
                data.set("beHasPlaceData", false);
                host_.fireEvent("onWorldControllerEvent", {}, "startPlaceData");
            },
            kSeconds);
    }

    /// What the player was led to opens once the map has come to rest there.
    void openTarget(int index) {
        constexpr float kSeconds = 0.6F;
        if (!host_.hasSampleData()) return;
        host_.timers().scheduleOnce(
            [this, index] {
                const auto map = map_.lock();
                const bool isShown = HostRef::named("SceneController").call<int>("getCurrentSceneId") == SCENE_ID_WORLD;
                // All of this is checked when the time is up, not when it was asked for: a popup
                // opened in the meantime keeps the tile closed, and so does a tile with nothing on
                // it.
                if (map && isShown && host_.popups().count() == 0 && tileAt(index)) map->openTile(index);
            },
            kSeconds);
    }

    /// Each land has tiles and marches of its own, which `lands` keeps while the player is elsewhere. Home has no name.
    /// Who only looks at a land leaves his marches where they are; without a name he looks at his own again.
    void changeLand(const std::string& to, bool onlyLooks) {
        // If he travels while looking elsewhere, his own land is brought back first. Say he is at
        // home, looks at "despot" and then goes there: without this step the home marches would be
        // filed under "despot".
        if (!onlyLooks && land_ != own_) changeLand("", true);
        // To look at no named land means to look at the one where he is, which need not be home.
        const std::string land = onlyLooks && to.empty() ? own_ : to;
        // Looking swaps only the tiles. Travelling swaps the marches too, since each land has its
        // own.
        const std::vector<const char*> records = onlyLooks ? std::vector{"tiles"} : std::vector{"tiles", "m_marchInfo"};
        // This comes before the early return, so that where he is gets noted even if the map
        // already shows that land.
        if (!onlyLooks) own_ = land;
        if (land == land_) return;
        // What is open there is about the land that goes.
        if (const auto map = map_.lock()) map->closeMenu();
        // The marches must come home while their records are still in `data`; after the swap those
        // of the next land lie there.
        if (!onlyLooks) bringMarchesHome(host_);
        if (!data["lands"].isDictionary()) data.set("lands", Dictionary());
        const Dictionary lands = data.dictionary("lands"), next = lands.dictionary(land);
        // The land that goes is put together in a copy and stored whole below, together with
        // whatever else was kept for it.
        Dictionary left = lands.dictionary(land_).copy();
        for (const char* name : records) {
            left.set(name, data[name]);
            // A land entered for the first time has no records yet and starts with empty ones.
            data.set(name, next[name].isDictionary() ? next[name] : Value(Dictionary()));
        }
        // His city stands at a place of its own in each, if that land names one.
        if (!onlyLooks) {
            left.set("selfPoint", data["selfPoint"]);
            // If the next land names no place for the city, it keeps its present coordinates
            // there.
            if (next.has("selfPoint")) data.set("selfPoint", next["selfPoint"]);
        }
        // One step files the old land under its old name and makes the new one current:
        // `std::exchange` returns the former `land_` as the key.
        Dictionary(lands).set(std::exchange(land_, land), left);
        tiles_.setLand(land.empty());
        if (const auto map = map_.lock()) map->goTo(fromPoint(data.dictionary("selfPoint")));
        host_.postNotification(MSG_MAP_UPDATE);
    }

    /// To a free tile somewhere around; false when there is none. Whoever is on the way comes home first.
    bool moveCity() {
        // Each axis moves by 20 to 90 tiles either way, so from x = 100 the new x lies in 10 to 80
        // or 120 to 190. Points off the map or on taken tiles use up a try, and after 200 the
        // search ends.
        constexpr int kNearest = 20, kFarthest = 90, kTries = 200;
        const Dictionary old = data.dictionary("selfPoint");
        std::uniform_int_distribution<int> away(kNearest, kFarthest), side(0, 1);
        const auto moved = [&](const char* axis) {
            const int way = side(random_) == 0 ? -1 : 1;
            return old.integer(axis) + way * away(random_);
        };
        for (int i = 0; i < kTries; ++i) {
            const Value point[] = {Dictionary{{"x", moved("x")}, {"y", moved("y")}}};
            if (!call("isCanRelocationTile", point).boolean()) continue;
            // The marches are called home only once a place is found, so a failed search changes
            // nothing. It also happens before the city's point changes.
            bringMarchesHome(host_);
            data.set("selfPoint", point[0]);
            host_.hint(host_.text("host_city_moved", point[0].dictionary()["x"], point[0].dictionary()["y"]));
            if (const auto map = map_.lock()) map->goTo(fromPoint(point[0].dictionary()));
            host_.postNotification(MSG_MAP_UPDATE);
            return true;
        }
        return false;
    }

    /// Whoever's troops stand there, otherwise what the tile's record says.
    PlayerType ownerOf(int index) {
        // The first match counts: the player's own troops, then others who have arrived, then the
        // tile's record. Troops standing on a tile thus outweigh the owner written there.
        if (!marchTo(index, true).empty()) return PlayerSelf;
        for (const auto& [uuid, march] : data.dictionary("m_marchInfo").records()) {
            // A march still on its way to the tile doesn't hold it yet.
            if (march.integer("endPointIndex") != index || march.number("endStamp") > host_.worldTime() * 1000)
                continue;
            return static_cast<PlayerType>(enumNumber(march["ownerType"]));
        }
        const Dictionary tile = data.dictionary("tiles").dictionary(std::to_string(index));
        return tile.has("ownerType") ? static_cast<PlayerType>(enumNumber(tile["ownerType"])) : PlayerNone;
    }

    // A march without an "ownerType" counts as the player's own.
    static bool isOwn(const Dictionary::Entry& march) {
        const Value& owner = march.second.dictionary()["ownerType"];
        return !owner || enumNumber(owner) == PlayerSelf;
    }

    /// A march of the player's stands on its tile once it has arrived there.
    std::string marchTo(int index, bool arrived) const {
        for (const auto& entry : data.dictionary("m_marchInfo")) {
            const auto& [uuid, record] = entry;
            if (!isOwn(entry)) continue;
            const Dictionary march = record.dictionary();
            // Arrival includes the very millisecond of "endStamp". With `arrived` false the search
            // is for a march still on its way, and the first match is returned.
            const bool isThere = march.number("endStamp") <= host_.worldTime() * 1000;
            if (march.integer("endPointIndex") == index && isThere == arrived) return uuid;
        }
        return {};
    }

    LocalHost& host_;
    std::weak_ptr<WorldMap> map_;
    WorldTiles tiles_;
    /// The land that the map shows, and the one where he is.
    std::string land_, own_;
    // The fixed seed gives the same sequence of random moves after each start.
    std::mt19937 random_{7};
};

class Scenes : public LocalObject {
public:
    explicit Scenes(LocalHost& host) : LocalObject("SceneController"), host_(host) {
        data.set("currentScene", SCENE_ID_MAIN);
        offer("getCurrentSceneId", [this] { return data["currentScene"]; });
        // Level 0 is the city scene, and the hint and popup levels belong to the host. For the
        // remaining levels a layer is made on demand.
        offer("getCurrentLayerByLevel", [this](int level) -> Value {
            constexpr int kHints = 5;
            if (level == kHints) return ref(host_.hintLayer());
            if (level == LEVEL_POPUP) return ref(host_.popupLayer());
            return level == 0 ? HostRef::named("ImperialScene").call("getInstance") : Value(layer(level));
        });
        // While the game starts again, the window shows what was there before.
        order("setShowBG", [this](const NodePtr& picture) {
            // The picture is held weakly and belongs to the hint layer, so clearing it twice does
            // no harm.
            background_ = picture;
            if (picture) host_.hintLayer()->addChild(picture);
        });
        order("clearShowBG", [this] {
            if (const NodePtr picture = background_.lock()) picture->removeFromParent();
        });
        // Watching is settled first, then the land is chosen, which can change the tile's index,
        // and only then does the map move. `currentScene` is set before the event and the
        // notification, so listeners already read the new scene.
        order("gotoScene", [this](int scene, const Value&, const Value&, int tile, const Value& map) {
            HostRef::named("WorldController").call("lookAround", scene == SCENE_ID_WORLD);
            if (map) tile = showMap(static_cast<MapType>(map.integer()), tile);
            // A tile of 0 leaves the map where it is.
            if (scene == SCENE_ID_WORLD && tile > 0) HostRef::named("WorldMapView").call("showTile", tile);
            data.set("currentScene", scene);
            // What lay over the former scene is in the way of the new one.
            host_.popups().removeAll(false);
            host_.fireEvent("push_ComponentEvent", Dictionary{{"type", 2}, {"sceneId", scene}});
            host_.postNotification(MSG_SCENE_CHANGED, scene);
        });
    }

private:
    /// A map of its own width counts its tiles by that.
    int showMap(MapType map, int tile) {
        const bool isDespot = map == MapType::DESPOT_MAP;
        // For a map other than the despot's the name is empty, which leads back to the land where
        // the player is.
        HostRef::named("WorldController").call("changeLand", isDespot ? "despot" : "", true);
        const int side = host_.object("GlobalData")->data.dictionary("worldConfig").integer("despot_world_row");
        // The tile is turned into a point by the other map's width and back into an index by this
        // one's. With a width of 100, tile 205 is (4, 2).
        return isDespot && side > 0 && tile > 0 ? WorldTiles::indexOf((tile - 1) % side, (tile - 1) / side) : tile;
    }
    /// Layers over the whole window, made when they are first asked for.
    NodePtr layer(int level) {
        // The parent node owns the layer and the map here only remembers it. If it has been
        // removed, the next request makes a new one.
        NodePtr known = layers_[level].lock();
        if (!known) {
            layers_[level] = known = Layer::create();
            host_.sceneLayer()->getParent()->addChild(known, level);
        }
        return known;
    }

    LocalHost& host_;
    std::weak_ptr<Node> background_;
    std::map<int, std::weak_ptr<Node>> layers_;
};

/// The map while the window shows it.
class MapView : public LocalObject {
public:
    MapView(LocalHost& host, std::weak_ptr<WorldMap> map)
        : LocalObject("WorldMapView"), host_(host), map_(std::move(map)) {
        // Empty while another scene is shown, so callers can tell from it whether the map is on
        // screen.
        offer("instance", [this] {
            const bool shown = HostRef::named("SceneController").call<int>("getCurrentSceneId") == SCENE_ID_WORLD;
            return shown ? Value(ref(this)) : Value();
        });
        order("gotoTilePoint", [this](const Dictionary& point) {
            // Which kingdom is watched must be settled before the map moves, because it decides
            // which tiles are drawn.
            HostRef::named("WorldController").call("lookAround", true);
            onMap([&](WorldMap& map) { map.goTo(fromPoint(point), true); });
        });
        order("gotoTilePoint1", [this](const Dictionary& point, int kingdom) {
            const int shown = host_.player().record().integer("currentServerId");
            // There is one kingdom here, and it can't be seen from a battlefield.
            if (host_.hasSampleData() && kingdom != shown) {
                host_.hint(host_.text("host_other_kingdom"));
                return;
            }
            onMap([&](WorldMap& map) { map.goTo(fromPoint(point), true); });
        });
        // Works without asking for the current scene, because `gotoScene` calls it before the
        // map's scene has been set.
        offer("showTile", [this](int index) { onMap([&](WorldMap& map) { map.goTo(WorldTiles::pointOf(index)); }); });
        offer("getMiddle", [this] { return map_.expired() ? Dictionary() : toPoint(map_.lock()->middle()); });
        offer("redrawTile", [this](int index) { onMap([&](WorldMap& map) { map.redraw(index); }); });
        offer("addBatchItem", [this](int tag, int index, const std::string& text) {
            onMap([&](WorldMap& map) { map.addPicture(static_cast<BatchTagType>(tag), index, text); });
        });
        // The clouds go by themselves.
        order("removeCover", [] {});
        order("leaveWorld", [] { HostRef::named("SceneController").call("gotoScene", SCENE_ID_MAIN); });
        order("afterMarchCancel", [this](const Dictionary& march) {
            const std::string uuid = march.text("marchId"), recall = itemOfStack(march.text("goodsId"));
            // Who is back by himself needs no item.
            if (!recall.empty() && !host_.object("WorldController")->data.dictionary("m_marchInfo").has(uuid)) {
                host_.player().addItem(recall, 1);
                host_.hint(host_.text("host_march_back"));
            }
            callMarchBack(host_, uuid);
        });
        // Only scouts leave this way; soldiers go through `openMarchDeploy`.
        order("afterMarchDeploy",
              [this](const Dictionary& target, int) { sendScouts(host_, target.integer("targetIndex")); });
        order("openTilePanel", [this](int index) { onMap([&](WorldMap& map) { map.openTile(index); }); });
        // Both names lead to the same layer of the map.
        for (const char* pictures : {"getCityBatchNode", "getBatchNode"})
            offer(pictures, [this] { return layer(&WorldMap::cities); });
        offer("addParticleToBatch", [this](const NodePtr& particle, int, int index) {
            onMap([&](WorldMap& map) { map.addEffect(particle, index); });
        });
        offer("getLabelNode", [this] { return layer(&WorldMap::labels); });
        // Effects lie among the pictures, so that what stands before them covers them.
        offer("getParNode1", [this] { return layer(&WorldMap::cities); });
        order("onTouchMiniBtn", [this] { onMap([&](WorldMap& map) { showMiniMap(host_, map); }); });
        offer("getUnBatchLabelNode", [this] { return layer(&WorldMap::unbatched); });
        offer("getOverLapNode", [this] { return layer(&WorldMap::overlaps); });
    }

private:
    template <class Action>
    void onMap(const Action& action) {
        // The lock keeps the map alive while the action runs, and once the map is gone nothing
        // happens. The action is run at once and not stored, so it may capture by reference.
        if (const auto map = map_.lock()) action(*map);
    }
    // The map's layers are asked for by pointer to member, so the check for a lost map stands in
    // one place. The answer is null without it.
    NodePtr layer(NodePtr (WorldMap::*which)() const) const {
        const auto map = map_.lock();
        return map ? (map.get()->*which)() : nullptr;
    }

    LocalHost& host_;
    std::weak_ptr<WorldMap> map_;
};

}  // namespace

static void addWorld(LocalHost& host) {
    // `World` and `MapView` keep only weak pointers to the map. The scene layer takes over this
    // one at the end, and from then on the map lives as long as it lies there.
    auto map = std::make_shared<WorldMap>(host);
    host.add(std::make_shared<World>(host, map));
    host.add(std::make_shared<Scenes>(host));
    host.add(std::make_shared<MapView>(host, map));
    addTilePopups(host, *map);
    auto labels = std::make_shared<LocalObject>("CCLabelBatch");
    labels->offer("create", [](const std::string& text, const NodePtr& layer) {
        // The names of what stands there are smaller, and these are shrunk.
        constexpr float kFont = 36;
        auto label = Label::create(text, kFont);
        label->enableOutline({42, 27, 18, 255}, 3);
        // Without a layer the label is returned unattached, and the caller has to place it.
        if (layer) layer->addChild(label);
        return label;
    });
    host.add(labels);
    // Troops for a building leave from the same screen as all others.
    auto troops = std::make_shared<LocalObject>("YuanJunTipView");
    // The 0 passed on sets no limit on the number of troops.
    troops->order("openYuanYunView",
                  [](int index, int, int) { HostRef::named("WorldController").call("openMarchDeploy", index, 0); });
    host.add(troops);
    host.sceneLayer()->addChild(std::move(map));
    host.server().afterLogin([&host, begun = false]() mutable {
        // Logging in again must not begin the marches a second time, so `begun` is kept inside the
        // callback, which has to be mutable for that.
        if (!std::exchange(begun, true)) beginMarches(host);
    });
}

static const LocalPart part(addWorld);
