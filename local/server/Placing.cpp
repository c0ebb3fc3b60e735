// What the game server answers about the guardians that players place on the world map.
#include <algorithm>

#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/WorldTiles.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

Dictionary tiles(LocalHost& host) { return host.object("WorldController")->data.dictionary("tiles"); }
Dictionary playerInfo(LocalHost& host) { return host.object("GlobalData")->data.dictionary("playerInfo"); }

/// The player has called one already.
bool hasGuardian(LocalHost& host) {
    const Dictionary all = tiles(host);
    return std::any_of(all.begin(), all.end(), [&](const auto& entry) {
        const Dictionary tile = entry.second.dictionary();
        return enumNumber(tile["cityType"]) == static_cast<int>(WorldCityType::DEFENSOR) &&
               tile.dictionary("getLuaData").text("uid") == playerInfo(host).text("uid");
    });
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
        if (middle < end)
            pairs.emplace_back(list.substr(at, middle - at), Value(list.substr(middle + 1, end - middle - 1)).number());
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
    if (hasGuardian(host)) return refusal("152231");
    if (!isFree(index)) return refusal("host_land_taken");
    const auto field = [&](const char* name) { return host.configuration().field(guardian, name); };
    Price price{.gold = Value(field("k11")).number()};
    for (const auto& [type, amount] : pairsOf(field("k9"))) price.resources.emplace_back(Value(type).integer(), amount);
    price.items = pairsOf(field("k10"));
    // The contract itself is taken by the feature layer, when it hears of the success.
    if (const Value no = host.player().spend(price)) return no;
    const Dictionary player = playerInfo(host);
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
    host.server().handle("create.boss", [&host](const Dictionary& params) { return placeGuardian(host, params); });
}

static const LocalPart part(addPlacing);
