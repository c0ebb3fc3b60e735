// What the game server answers about the guardians that players place on the world map.
#include <algorithm>

#include "host/PlayerInfo.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/WorldTiles.h"
#include "local/server/Effects.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

// placeGuardian stores a new tile through what this returns, so it has to refer to the
// controller's own table. A detached copy would lose the tile.
Dictionary tiles(LocalHost& host) { return host.object("WorldController")->data.dictionary("tiles"); }
Dictionary playerInfo(LocalHost& host) { return host.object("GlobalData")->data.dictionary("playerInfo"); }

/// The player's own, if he has called one.
Dictionary guardianOf(LocalHost& host) {
    // Goes over the whole map, so an empty result means that no tile matched. The end time is not
    // looked at here: strengthen compares it itself, while placeGuardian refuses as long as the
    // tile stands.
    for (const auto& [index, value] : tiles(host)) {
        const Dictionary tile = value.dictionary();
        if (enumNumber(tile["cityType"]) == static_cast<int>(WorldCityType::DEFENSOR) &&
            tile.dictionary("getLuaData").text("uid") == playerInfo(host).text("uid"))
            return tile.dictionary("getLuaData");
    }
    return {};
}

/// Marches and gathering are faster for as long as one stands there.
void strengthen(LocalHost& host) {
    constexpr float kOften = 1;
    // Starts empty on each run, so a guardian that is gone or past its end time contributes
    // nothing to what is handed over below.
    Effects::Values now;
    const Dictionary guardian = guardianOf(host);
    if (!guardian.empty() && guardian.number("et") > host.worldTime()) {
        // The two fields are parallel lists: "guardian_march;guardian_gather" beside "10;20" gives
        // effect 3005 the value 10 and effect 3054 the value 20.
        const auto gifts = split(host.configuration().field(guardian.text("di"), "k5"), ';'),
                   values = split(host.configuration().field(guardian.text("di"), "k8"), ';');
        // The shorter list sets the length, so a name without a value, or the reverse, is left
        // out.
        for (std::size_t i = 0; i < std::min(gifts.size(), values.size()); ++i) {
            constexpr int kMarch = 3005, kGather = 3054;
            // A name that is neither of the two becomes 0 and is skipped.
            const int effect = gifts[i] == "guardian_march" ? kMarch : gifts[i] == "guardian_gather" ? kGather : 0;
            if (effect > 0) now[effect] += Value(values[i]).number();
        }
    }
    host.effects().give("guardian", std::move(now));
    // Each run books the next one, so a single call keeps the chain going. A second call from
    // elsewhere would start a second chain beside it.
    host.sceneLayer()->getParent()->scheduleOnce([&host] { strengthen(host); }, kOften);
}

// The controller judges points and not indexes, so it is first asked to turn the index into one.
bool isFree(int index) {
    const HostRef world = HostRef::named("WorldController");
    return world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", index));
}

/// "id;count" pairs with "|" between them.
std::vector<std::pair<std::string, double>> pairsOf(const std::string& list) {
    // "7;2|9;5" gives {"7", 2} and {"9", 5}: the first entry ends at 3, the second runs from 4 to
    // the end of the text. An entry without ";" is skipped, because the next ";" then lies beyond
    // its end.
    std::vector<std::pair<std::string, double>> pairs;
    for (std::size_t at = 0; at < list.size();) {
        const std::size_t end = std::min(list.find('|', at), list.size()), middle = list.find(';', at);
        if (middle < end)
            pairs.emplace_back(list.substr(at, middle - at), Value(list.substr(middle + 1, end - middle - 1)).number());
        // After the last entry this is one past the size, which ends the loop.
        at = end + 1;
    }
    return pairs;
}

// Whatever can refuse comes before anything is taken, so a refusal leaves the contract and the map
// as they were.
Value placeGuardian(LocalHost& host, const Dictionary& params) {
    constexpr std::string_view kStack = "tool_";
    const std::string uuid = params.text("uuid");
    // "tool_2001" becomes "2001". Without the prefix the contract stays empty.
    const std::string contract = uuid.starts_with(kStack) ? uuid.substr(kStack.size()) : "";
    const std::string guardian = host.configuration().field(contract, "guardian");
    const int index = params.integer("pointIndex");
    if (guardian.empty() || host.player().items(contract) < 1) return refusal();
    if (!guardianOf(host).empty()) return refusal("152231");
    if (GlobalData::playerInfo().isAwayFromHome()) return refusal("host_only_at_home");
    if (!isFree(index)) return refusal("host_land_taken");
    const auto field = [&](const char* name) { return host.configuration().field(guardian, name); };
    Price price{.gold = Value(field("k11")).number()};
    for (const auto& [type, amount] : pairsOf(field("k9"))) price.resources.emplace_back(Value(type).integer(), amount);
    price.items = pairsOf(field("k10"));
    // A value that counts as true is the refusal, and it goes back to the caller as it is. The
    // contract is taken only after this.
    if (const Value no = host.player().spend(price)) return no;
    host.player().spendAhead({.items = {{contract, 1}}});
    const Dictionary player = playerInfo(host);
    // The key is the index as decimal text. guardianOf finds the tile again by "cityType" and
    // "uid", and strengthen reads "di" and "et" from it, so these names must agree.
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
    // The flag lives inside the handler and turns true at the first login, so later logins do not
    // start another chain of strengthen.
    host.server().afterLogin([&host, begun = false]() mutable {
        if (!std::exchange(begun, true)) strengthen(host);
    });
    host.server().handle("create.boss", [&host](const Dictionary& params) { return placeGuardian(host, params); });
}

static const LocalPart part(addPlacing);
