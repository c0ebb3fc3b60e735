// What the game server answers about the guardians that players place on the world map.
#include <algorithm>

#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"
#include "host/WorldCityType.h"
#include "local/Effects.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Marches.h"
#include "local/game/WorldTiles.h"

namespace {

// Lets the player place one guardian on the world map and turns what it brings into effects.
// Placing checks the contract, the kingdom and the land, takes the price, and then writes a tile
// that carries the guardian's owner, kind and end time. Nothing else is stored about it: the
// effects are worked out again from the tiles after login and on a timer, by looking for a tile
// that is his and has not run out. The tile found last is remembered between those runs, so that a
// guardian's leaving can be noticed.
Dictionary tiles(LocalHost& host) { return host.object("WorldController")->data.dictionary("tiles"); }
Dictionary playerInfo(LocalHost& host) { return host.player().record(); }

// Tile 0 with empty data means that no guardian stands; callers test the tile.
struct Guardian {
    int tile = 0;
    Dictionary data = {};
};
/// The player's own, for as long as it stands in his kingdom.
Guardian guardianOf(LocalHost& host) {
    // The first tile that passes all three tests is the answer. One whose end time `et` has come
    // is passed over even if it is still among the tiles.
    for (const auto& [index, tile] : tilesAtHome().records()) {
        const Dictionary data = tile.dictionary("getLuaData");
        if (enumNumber(tile["cityType"]) == static_cast<int>(WorldCityType::DEFENSOR) &&
            data.text("uid") == playerInfo(host).text("uid") && data.number("et") > host.worldTime())
            return {Value(index).integer(), data};
    }
    return {};
}

/// Marches and gathering are faster while one stands there. When it leaves, the troops beside it come home. Answers where it
/// stands.
int strengthen(LocalHost& host, int before) {
    Effects::Values now;
    const Guardian guardian = guardianOf(host);
    const std::string kind = guardian.data.text("di");
    const auto gifts = split(host.configuration().field(kind, "k5"), ';'),
               values = split(host.configuration().field(kind, "k8"), ';');
    // Gifts and values belong together by position, so the shorter list sets the end. Gifts of one
    // kind add up, and a name that is neither of the two gives effect 0 and is skipped.
    for (std::size_t i = 0; i < std::min(gifts.size(), values.size()); ++i) {
        constexpr int kMarch = 3005, kGather = 3054;
        const int effect = gifts[i] == "guardian_march" ? kMarch : gifts[i] == "guardian_gather" ? kGather : 0;
        if (effect > 0) now[effect] += Value(values[i]).number();
    }
    // Given even when empty, which is the case once no guardian is found.
    host.effects().give("guardian", std::move(now));
    // `before` is 0 until a guardian has been seen. One that ran out gives tile 0 now, which
    // differs from `before` and so counts as leaving.
    if (before > 0 && guardian.tile != before) {
        const auto troops = HostRef::named("WorldController").call<std::string>("getMyMarchUuidAtIndex", before);
        if (!troops.empty()) callMarchBack(host, troops);
        HostRef::named("WorldMapView").call("redrawTile", before);
    }
    return guardian.tile;
}

bool isFree(int index) {
    const HostRef world = HostRef::named("WorldController");
    return world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", index));
}

Value placeGuardian(LocalHost& host, const Dictionary& params) {
    const std::string contract = itemOfStack(params.text("uuid"));
    const std::string guardian = host.configuration().field(contract, "guardian");
    const int index = params.integer("pointIndex");
    if (guardian.empty() || host.player().items(contract) < 1) return refusal();
    if (guardianOf(host).tile > 0) return refusal("152231");
    if (GlobalData::playerInfo().isAwayFromHome() || GlobalData::crossThroneObTag())
        return refusal("host_only_at_home");
    if (!isFree(index)) return refusal("host_land_taken");
    const auto field = [&](const char* name) { return host.configuration().field(guardian, name); };
    // The price is gold from `k11`, resources from `k9`, items from `k10` and the contract itself.
    // The tile is set only after `spend` has raised no objection, so a refusal leaves the map as
    // it was.
    Price price{.gold = Value(field("k11")).number()};
    for (const auto& [type, amount] : pairsIn(field("k9"))) price.resources.emplace_back(Value(type).integer(), amount);
    price.items = pairsIn(field("k10"));
    price.items.emplace_back(contract, 1);
    if (const Value no = host.player().spend(price)) return no;
    const Dictionary player = playerInfo(host);
    // This is the record that `guardianOf` looks for, so `cityType`, `uid` and `et` must keep the
    // form it compares. The length `k3` is multiplied by 60: a value of 30 ends 1800 after the
    // present world time.
    tiles(host).set(
        std::to_string(index),
        Dictionary{{"cityType", static_cast<int>(WorldCityType::DEFENSOR)},
                   {"getLuaData", Dictionary{{"uid", player["uid"]},
                                             {"n", player["name"]},
                                             {"pic", player.text("pic")},
                                             {"a", player.text("allianceId")},
                                             {"di", guardian},
                                             {"sn", 0},
                                             {"et", host.worldTime() + Value(field("k3")).number() * 60}}}});
    return Dictionary();
}

}  // namespace

static void addPlacing(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Both registrations below get a copy of this function, but the copies share one number
    // through the pointer, so each sees the tile that the other found last.
    const auto look = [&host, tile = std::make_shared<int>(0)] { *tile = strengthen(host, *tile); };
    host.server().afterLogin(look);
    host.timers().schedule(look, 1);
}

static const LocalPart part(addPlacing);
static const ServerPart answers{{"create.boss", &placeGuardian}};
