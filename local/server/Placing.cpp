// What the game server answers about what players place on the world map: guardians and the fortress.
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"
#include "local/WorldTiles.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

Dictionary tiles(LocalHost& host) { return host.object("WorldController")->data.dictionary("tiles"); }
Dictionary playerInfo(LocalHost& host) { return host.object("GlobalData")->data.dictionary("playerInfo"); }

/// The tile on which the player has a thing of that kind; 0 for none.
int ownTile(LocalHost& host, WorldCityType kind) {
    for (const auto& [index, record] : tiles(host)) {
        const Dictionary tile = record.dictionary();
        const Dictionary data = kind == WorldCityType::DEFENSOR ? tile.dictionary("getLuaData") : tile.dictionary("getLuaMap");
        const int type = enumNumber(tile.has("luaType") && tile["luaType"] ? tile["luaType"] : tile["cityType"]);
        if (type == static_cast<int>(kind) && data.text("uid") == playerInfo(host).text("uid")) return Value(index).integer();
    }
    return 0;
}

bool isFree(int index) {
    const HostRef world = HostRef::named("WorldController");
    return world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", index));
}

/// "id;count" pairs with "|" between them.
std::vector<std::pair<std::string, double>> pairsOf(const std::string& list) {
    std::vector<std::pair<std::string, double>> pairs;
    for (std::size_t at = 0; at < list.size();) {
        const std::size_t end = std::min(list.find('|', at), list.size()), middle = list.find(';', at);
        if (middle < end) pairs.emplace_back(list.substr(at, middle - at), Value(list.substr(middle + 1, end - middle - 1)).number());
        at = end + 1;
    }
    return pairs;
}

Value placeGuardian(LocalHost& host, const Dictionary& params) {
    constexpr std::string_view kStack = "tool_";
    const std::string uuid = params.text("uuid");
    const std::string contract = uuid.starts_with(kStack) ? uuid.substr(kStack.size()) : "";
    const std::string guardian = host.configuration().field(contract, "guardian");
    const int index = params.integer("pointIndex");
    if (guardian.empty() || host.player().items(contract) < 1) return refusal();
    if (ownTile(host, WorldCityType::DEFENSOR) != 0) return refusal("152231");
    if (!isFree(index)) return refusal("host_land_taken");
    const auto field = [&](const char* name) { return host.configuration().field(guardian, name); };
    Price price{.gold = Value(field("k11")).number()};
    for (const auto& [type, amount] : pairsOf(field("k9"))) price.resources.emplace_back(Value(type).integer(), amount);
    price.items = pairsOf(field("k10"));
    // The contract itself is taken by the feature layer, when it hears of the success.
    if (const Value no = host.player().spend(price)) return no;
    const Dictionary player = playerInfo(host);
    tiles(host).set(std::to_string(index),
                    Dictionary{{"cityType", static_cast<int>(WorldCityType::DEFENSOR)},
                               {"getLuaData", Dictionary{{"uid", player["uid"]}, {"n", player["name"]}, {"pic", player.text("pic")},
                                                         {"a", player.text("allianceId")}, {"di", guardian}, {"sn", 0},
                                                         {"et", host.worldTime() + Value(field("k3")).number() * 60}}}});
    return Dictionary();
}

Value fortress(LocalHost& host) {
    const int index = ownTile(host, WorldCityType::Civilization_castle);
    if (index == 0) return Dictionary{{"status", 0}, {"level", 1}};
    return tiles(host).dictionary(std::to_string(index)).dictionary("getLuaMap").copy();
}

Value placeFortress(LocalHost& host, const Dictionary& params) {
    const int index = params.integer("pointId");
    if (ownTile(host, WorldCityType::Civilization_castle) != 0 || !isFree(index)) return refusal("host_land_taken");
    const Price price{.resources = {{WorldResourceType::Wood, 200000}, {WorldResourceType::Iron, 50000}}};
    if (const Value no = host.player().spend(price)) return no;
    const Dictionary player = playerInfo(host);
    tiles(host).set(std::to_string(index),
                    Dictionary{{"cityType", static_cast<int>(WorldCityType::LuaNewTile)},
                               {"luaType", static_cast<int>(WorldCityType::Civilization_castle)},
                               {"getLuaMap", Dictionary{{"uid", player["uid"]}, {"playerName", player["name"]}, {"status", "2"}, {"level", "1"},
                                                        {"allianceId", player.text("allianceId")}, {"pointId", std::to_string(index)}}}});
    return Dictionary();
}

}  // namespace

void addPlacing(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.server().handle("create.boss", [&host](const Dictionary& params) { return placeGuardian(host, params); });
    host.server().handle("civilizationCastle.info", [&host](const Dictionary&) { return fortress(host); });
    host.server().handle("civilizationCastle.place", [&host](const Dictionary& params) { return placeFortress(host, params); });
    host.server().handle("civilizationCastle.remove", [&host](const Dictionary&) -> Value {
        const int index = ownTile(host, WorldCityType::Civilization_castle);
        if (index == 0) return refusal("host_land_taken");
        tiles(host).remove(std::to_string(index));
        return Dictionary();
    });
}
