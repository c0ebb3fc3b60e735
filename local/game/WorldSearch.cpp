// What the game server finds on the world map: tiles of a kind, lords by name or by what they are rich in.
#include <array>
#include <cmath>
#include <functional>
#include <set>
#include <string>

#include "host/HostObject.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/LocalObject.h"
#include "local/Pages.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/WorldTiles.h"

namespace {

/// Asks about the tiles around the player's city, from the nearest on, until the answer is true.
void searchAround(int farthest, const std::function<bool(int index, const Dictionary& tile)>& isLast) {
    // Walks square rings around the city, so "nearest" goes by the larger of the two distances.
    // The city's own tile is not asked about. The search ends at the first true answer or after
    // the last ring; with a farthest ring of 90 that is up to 32760 tiles.
    const HostRef world = HostRef::named("WorldController");
    const Dictionary home = world.get<Dictionary>("selfPoint");
    const auto ask = [&](int dx, int dy) {
        const int x = home.integer("x") + dx, y = home.integer("y") + dy;
        // Places off the map and tiles without data count as "go on" and never reach `isLast`.
        if (!WorldTiles::isOnMap(x, y)) return false;
        const int index = WorldTiles::indexOf(x, y);
        const auto tile = world.call<Dictionary>("getCityInfoByIndex", index);
        return !tile.empty() && isLast(index, tile);
    };
    for (int ring = 1; ring <= farthest; ++ring) {
        // Each step asks one tile on each of the four sides. `along` stops short of `ring`, so no
        // corner is asked about twice: ring 1 has two steps and eight tiles.
        for (int along = -ring; along < ring; ++along) {
            if (ask(along, -ring) || ask(ring, along) || ask(-along, ring) || ask(-ring, -along)) return;
        }
    }
}

bool isLord(const Dictionary& tile) {
    return tile.integer("cityType") == static_cast<int>(WorldCityType::PlayerCity) && !tile.boolean("isOwn");
}

Value findTile(LocalHost&, const Dictionary& params) {
    if (GlobalData::playerInfo().isAwayFromHome()) return refusal("host_only_at_home");
    constexpr int kFarthest = 90;
    constexpr int kResources[] = {WorldResourceType::Wood, WorldResourceType::Food, WorldResourceType::Iron,
                                  WorldResourceType::Stone, WorldResourceType::Gold};
    // The types 0 to 4 pick a resource by its place in the list, so 2 looks for iron. Any other
    // number looks for barbarians.
    const int type = params.integer("type");
    const bool isResource = type >= 0 && type < static_cast<int>(std::size(kResources));
    const HostRef world = HostRef::named("WorldController");
    // This stays the answer when no tile fits: -1 for both says that nothing was found.
    Dictionary found{{"x", -1}, {"y", -1}};
    searchAround(kFarthest, [&](int index, const Dictionary& tile) {
        const WorldCityType wanted = isResource ? WorldCityType::Resource : WorldCityType::Barbarian;
        if (tile.integer("cityType") != static_cast<int>(wanted) || tile.integer("level") != params.integer("level"))
            return false;
        if (isResource && tile.integer("resType") != kResources[type]) return false;
        // Where the player's troops are, or go already, he needs no way to.
        for (const char* march : {"getMyMarchUuidToIndex", "getMyMarchUuidAtIndex"})
            if (!world.call<std::string>(march, index).empty()) return false;
        const Vec2 point = WorldTiles::pointOf(index);
        found = {{"x", static_cast<int>(point.x)}, {"y", static_cast<int>(point.y)}};
        return true;
    });
    return found;
}

/// No two lords bear one name: the nearest has it.
Value findLords(LocalHost&, const Dictionary& params) {
    constexpr int kFarthest = 30;
    const std::string wanted = searchKey(params.text("userName"));
    std::set<std::string> known;
    Array lords;
    searchAround(kFarthest, [&](int, const Dictionary& tile) {
        const Dictionary lord = tile.dictionary("getPlayerInfo");
        const std::string name = lowered(lord.text("name"));
        // The name is entered into `known` last, only for a lord that fits, and a second one of
        // the same name fails there. An empty search text fits every name.
        if (isLord(tile) && name.find(wanted) != std::string::npos && known.insert(name).second) lords.add(lord);
        // Never ends the search early, as all lords within the range are wanted, not just the
        // first.
        return false;
    });
    return lords.size() > 0 ? Dictionary{{"userDataList", lords}} : Dictionary();
}

/// A scout is gone once he was sent.
Value spy(LocalHost& host, const Dictionary& params) {
    constexpr int kFarthest = 60;
    // 0 stands for "not found", so a lord is only taken as found on a tile above 0.
    int home = 0;
    searchAround(kFarthest, [&](int index, const Dictionary& tile) {
        if (tile.dictionary("getPlayerInfo").text("uid") == params.text("uid")) home = index;
        return home > 0;
    });
    // Paid after the search but before its result is looked at, so the item is used up even when
    // no such lord is near. If it cannot be paid, that refusal is the answer.
    if (const Value no = host.player().spend({.items = {{params.text("item"), 1}}})) return no;
    if (home == 0) return Dictionary();
    // Every other lord hides behind a shield; all live on tiles with an odd number.
    const double shield = home / 2 % 2 == 0 ? host.worldTime() + 600.0 * (home % 97 + 1) : 0;
    return Dictionary{{"location", home}, {"time", shield * 1000}};
}

// Until a mirror is used here, the count is the one the beginning data came with; from then on
// `mirrors` holds it.
int mirrorsUsed(LocalHost& host) {
    const int before = host.server().beginning().dictionary("mixedInfo").integer("mirrorFindCount");
    return host.object("WorldController")->data.integer("mirrors", before);
}

Value findRichLord(LocalHost& host, const Dictionary& params) {
    constexpr int kFarthest = 30;
    const int used = mirrorsUsed(host);
    const Dictionary settings = loginSettings("magic_mirror");
    // Checked before the item is spent, so a refusal costs nothing. Without this setting there is
    // no limit.
    if (settings.has("k1") && used >= settings.integer("k1")) return refusal("104745");
    if (const Value no = host.player().spend({.items = {{"211146", 1}}})) return no;
    // Counted as soon as the item is paid, whether or not a lord is found below.
    host.object("WorldController")->data.set("mirrors", used + 1);
    constexpr std::array kHeads = {"g012", "g044", "0"};
    Dictionary found;
    // The time adds 0 to 4, so asking again later can give another lord. Type 1 at a time of
    // 1003.7 skips 1 + 3 = 4 lords and takes the fifth. With fewer lords in range the answer stays
    // empty.
    int toSkip = params.integer("type") + static_cast<int>(std::fmod(host.worldTime(), 5));
    searchAround(kFarthest, [&](int index, const Dictionary& tile) {
        // The order of the two tests matters: only lords count down `toSkip`, other tiles leave it
        // as it is.
        if (!isLord(tile) || toSkip-- > 0) return false;
        const Dictionary lord = tile.dictionary("getPlayerInfo");
        found = {{"uid", lord["uid"]},
                 {"userName", lord["name"]},
                 {"pic", kHeads[static_cast<std::size_t>(index) % kHeads.size()]},
                 {"picVer", 0},
                 {"point", index}};
        // The same remainder picks the head above: tile 100 gives 1, the second head and an
        // alliance, while tile 99 gives 0, the first head and none.
        if (index % 3 != 0) found.set("allianceName", "Emberguard");
        return true;
    });
    constexpr int kMirrorGroup = 3;
    // A lord that was found is also entered among the favourites, by the same request that a
    // client would send.
    if (!found.empty()) {
        host.server().ask("world.favo.add", {{"point", found["point"]},
                                             {"server", GlobalData::playerInfo().currentServerId()},
                                             {"name", found["userName"]},
                                             {"type", kMirrorGroup},
                                             {"createTime", host.worldTime()},
                                             {"cityType", static_cast<int>(WorldCityType::PlayerCity)}});
    }
    return found;
}

}  // namespace

// Does nothing without sample data. Otherwise each login is given the current count of mirrors in
// place of the one it carries, with the rest of `mixedInfo` kept. The handlers hold `host` by
// reference, so it has to outlive them.
static void addWorldSearch(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.server().addToLogin([&host](Dictionary login) {
        Dictionary counts = login.dictionary("mixedInfo");
        counts.set("mirrorFindCount", mirrorsUsed(host));
        login.set("mixedInfo", counts);
    });
    // Only `resSearchCount` is set back here; the count of mirrors goes on.
    host.player().eachDay([&host] { host.object("WorldController")->data.set("resSearchCount", 0); });
}

// Both objects are built when the program's static data is, which is how this part and its answers
// become known without a call from elsewhere. The texts are the names of the requests, each with
// the function that answers it.
static const LocalPart part(addWorldSearch);
static const ServerPart answers{{"res.tile.find", &findTile},
                                {"search.player.spy", &findLords},
                                {"player.spy", &spy},
                                {"search.user.byresource", &findRichLord}};
