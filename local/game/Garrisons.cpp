// What the game server answers about the miracle and the watch towers of the neutral land: who guards them, whom the
// king sends home, and what comes of an attack.
#include "local/game/Garrisons.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "host/EnumNumber.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/WorldCityType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"

namespace {

// These numbers are what "state" of a miracle's record holds, so the order of the names must stay.
// During the battle a miracle goes from Fixing to Defending, and through Destroying back to Fixing
// under a new owner. Creating and Protecting fill the time before and after the battle.
enum MiracleState : int { Initing, Creating, Defending, Fixing, Destroying, Protecting };

Dictionary tiles(LocalHost& host) { return host.object("WorldController")->data.dictionary("tiles"); }
Dictionary player(LocalHost& host) { return host.player().record(); }
// In milliseconds, as the times in the records are; worldTime() counts seconds.
double now(LocalHost& host) { return host.worldTime() * 1000; }
bool isKing(LocalHost& host) {
    constexpr int kKing = 216000;
    return player(host).integer("officer") == kKing;
}

WorldCityType kindOf(const Dictionary& tile) { return static_cast<WorldCityType>(enumNumber(tile["cityType"])); }

/// The building of a kind whose data has that value; 0 when there is none.
int indexWith(LocalHost& host, WorldCityType kind, const char* key, const Value& value) {
    // The first match wins. Both sides are compared as text, so a number in the request also finds
    // the same number kept as text.
    for (const auto& [index, tile] : tiles(host).records()) {
        if (kindOf(tile) != kind) continue;
        if (tile.dictionary("getLuaMap").text(key) == value.text()) return Value(index).integer();
    }
    return 0;
}

/// The kingdom whose troops are in the miracle.
int miracleHolder(const Dictionary& miracle) {
    // While it is being destroyed, the attackers already stand inside but "owner" still names the
    // old kingdom. changeOf() moves "occupy" to "owner" only when the time is up.
    return miracle.integer(miracle.integer("state") == Destroying ? "occupy" : "owner");
}

/// The player's troops may stay there. Every kingdom may guard the other buildings.
bool isFriendly(LocalHost& host, const Dictionary& tile) {
    const Dictionary data = tile.dictionary("getLuaMap");
    const int home = host.neutralLand().homeServer();
    if (kindOf(tile) == WorldCityType::KingdomMiracle) return miracleHolder(data) == home;
    if (kindOf(tile) != WorldCityType::NeutralLand_Tower) return true;
    // A tower needs all three: the home kingdom, no "configId", and the player's own alliance.
    // take() writes just these fields, so a tower that has been won passes this test at once.
    return data.integer("owner") == home && data.text("configId").empty() &&
           data.text("allianceid") == player(host).text("allianceId");
}

/// An own march as the others see it.
Dictionary armyOf(LocalHost& host, const Dictionary& march) {
    const Dictionary me = player(host);
    Dictionary army{{"uuid", march["uuid"]},
                    {"uid", me["uid"]},
                    {"name", me["name"]},
                    {"pic", me.text("pic")},
                    {"picVer", me.integer("picVer")},
                    {"serverId", host.neutralLand().homeServer()},
                    {"totalTroops", march["totalTroops"]},
                    {"soldiers", march["soldiers"]},
                    {"arrivalTime", march["endStamp"]}};
    // The ids in "heroes" are parted by semicolons and the first one leads. With a single hero
    // find() gives npos, and substr() then returns the whole text.
    const std::string heroes = march.text("heroes"), first = heroes.substr(0, heroes.find(';'));
    for (const Dictionary& hero :
         host.server().ask("newheroes.getAllHeroes", {}).dictionary().array("heroes").records()) {
        if (!first.empty() && hero.text("heroId") == first)
            army.set("newGeneral", Dictionary{{"generalId", first}, {"level", hero["level"]}});
    }
    // A march without a dragon gets no "petDragon" at all, and the server isn't asked.
    if (const std::string dragon = march.text("dragon"); !dragon.empty()) {
        const Dictionary told = host.server().ask("petdragon.getinfo", {{"petDragonUid", dragon}}).dictionary();
        army.set("petDragon", Dictionary{{"itemId", told["itemId"]}, {"friendShip", told.number("friendly")}});
    }
    return army;
}

// The miracle changes with the fights for it, and with the phases of the land.

double defenceNow(LocalHost& host, const Dictionary& miracle) {
    // "curdef" is the value at "starttime", not the present one, which has to be worked out from
    // the time gone by. With curdef 400, maxdef 1000 and half of the time over, Fixing gives 400 +
    // 600 * 0.5 = 700 and Destroying gives 400 * 0.5 = 200. The share stays within 0 and 1, so a
    // late look can't go past either end, and a span of zero isn't divided by.
    const double most = miracle.number("maxdef"), value = miracle.number("curdef"), start = miracle.number("starttime");
    const double whole = miracle.number("updatetime") - start;
    const double share = whole > 0 ? std::clamp((now(host) - start) / whole, 0.0, 1.0) : 0;
    if (miracle.integer("state") == Fixing) return value + (most - value) * share;
    return miracle.integer("state") == Destroying ? value * (1 - share) : value;
}

// The fields to change when a new state starts now; the caller still has to hand them to
// changeMiracle(). The defence is worked out under the old state and becomes the new starting
// value, so the given record must not have been changed yet. The end is in seconds of world time;
// without one the state lasts 900 seconds.
Dictionary begun(LocalHost& host, const Dictionary& miracle, MiracleState state, double end = 0) {
    constexpr double kSeconds = 900;
    return {{"curdef", std::floor(defenceNow(host, miracle))},
            {"state", state},
            {"starttime", now(host)},
            {"updatetime", end > 0 ? end * 1000 : now(host) + kSeconds * 1000}};
}

/// Everybody leaves the miracle. Its tile.
int empty(LocalHost& host, const Dictionary& miracle) {
    const int index = indexWith(host, WorldCityType::KingdomMiracle, "worldid", miracle["worldid"]);
    // The loop walks a copy, so it doesn't depend on what callMarchBack() does to the list. Only
    // the target is compared, so marches still on their way turn back too.
    for (const auto& [uuid, record] : host.object("WorldController")->data.dictionary("m_marchInfo").copy().records()) {
        if (record.integer("endPointIndex") == index) callMarchBack(host, uuid);
    }
    // The armies of others have no march here to call back; they vanish with the list.
    buildingAt(host, index).set("garrison", Array());
    return index;
}

/// Another kingdom attacks a miracle that has stood for a while. Without more troops than there are now it holds out.
Dictionary rivalsCome(LocalHost& host, const Dictionary& miracle) {
    constexpr int kRivals = 14, kArmy = 7600;
    constexpr double kPeace = 120 * 1000;
    // An empty answer means that nothing changes. The rivals don't attack what they own, and
    // "starttime" has to be at least two minutes old.
    if (miracle.integer("owner") == kRivals || miracle.number("starttime") + kPeace > now(host)) return {};
    const int index = indexWith(host, WorldCityType::KingdomMiracle, "worldid", miracle["worldid"]);
    // One falls for one: against 5000 troops 2600 rivals are left and take the miracle, against
    // 7600 none are left and it holds. Own marches count only when the player may stay there, see
    // garrisonAt().
    const int left = kArmy - troopsOf(garrisonAt(host, index));
    const bool isOurs = miracle.integer("owner") == host.neutralLand().homeServer();
    if (isOurs) host.hint(host.text(left > 0 ? "host_miracle_lost" : "host_miracle_held"));
    // Holding out costs the garrison nothing. The new "starttime" begins another two minutes of
    // peace, and it leaves the defence alone because Defending doesn't reckon with time.
    if (left <= 0) return {{"starttime", now(host)}};
    const Array soldiers{Dictionary{{"armyId", "107100"}, {"count", left}}};
    // empty() runs first, as it gives the index, and it clears the garrison. Called after the
    // rivals have been set, it would wipe them out again.
    buildingAt(host, empty(host, miracle))
        .set("garrison", Array{Dictionary{{"uuid", "rivals"},
                                          {"uid", "700000021"},
                                          {"name", "Vesna"},
                                          {"serverId", kRivals},
                                          {"totalTroops", left},
                                          {"soldiers", soldiers},
                                          {"arrivalTime", now(host)}}});
    // The owner stays the same for now. The defence sinks from its present value to 0 in 900
    // seconds, and only then do the rivals own the miracle.
    Dictionary change = begun(host, miracle, Destroying);
    change.set("occupy", kRivals);
    return change;
}

/// What the clock has changed since somebody last looked; nothing when all is as it was.
Dictionary changeOf(LocalHost& host, const Dictionary& miracle) {
    // One step at a time: each state starts at the moment when the change is noticed, not when the
    // last one ran out. After an attack the defence falls for 900 seconds, then the owner changes
    // and it grows from 0 for another 900, and then Defending begins at "maxdef".
    const int state = miracle.integer("state");
    const NeutralLandState phase = host.neutralLand().phase();
    const bool isEarly = phase == NeutralLandInit || phase == NeutralLandPreFight;
    if (phase != NeutralLandFight) {
        const MiracleState quiet = isEarly ? Creating : Protecting;
        // Who has not brought it down by the end of the battle goes.
        if (state == Destroying) empty(host, miracle);
        // The quiet state is already set and not over. Without this check it would begin anew at
        // every look.
        if (state == quiet && miracle.number("updatetime") > now(host)) return {};
        return begun(host, miracle, quiet, host.neutralLand().endOf(isEarly ? NeutralLandPreFight : NeutralLandCarry));
    }
    // First look since the battle began: whatever quiet state it was in, the miracle is repaired
    // from the defence it has.
    if (state != Fixing && state != Destroying && state != Defending) return begun(host, miracle, Fixing);
    if (state == Defending) return rivalsCome(host, miracle);
    // Fixing and Destroying simply run until their time is up; Defending has no end of its own and
    // has left above.
    if (miracle.number("updatetime") > now(host)) return {};
    Dictionary change = begun(host, miracle, state == Destroying ? Fixing : Defending);
    if (state == Destroying) change.set("owner", miracle["occupy"]);
    return change;
}

// Called by the timer. An empty change isn't passed on, so changeMiracle() hears only of real
// ones.
void watchMiracle(LocalHost& host) {
    if (const Dictionary miracle = host.neutralLand().miracle(); !miracle.empty()) {
        if (const Dictionary change = changeOf(host, miracle); !change.empty())
            host.neutralLand().changeMiracle(change);
    }
}

Value miracleDetail(LocalHost& host, const Dictionary& params) {
    // An unknown id gives index 0, and the empty record is refused below before anything is read
    // from it.
    const int index = indexWith(host, WorldCityType::KingdomMiracle, "worldid", params["worldid"]);
    const Dictionary tile = buildingAt(host, index), miracle = tile.dictionary("getLuaMap");
    if (tile.empty()) return refusal("host_building_gone");
    return Dictionary{{"army", garrisonAt(host, index)},
                      {"maxSoldiers", miracle["maxcontains"]},
                      {"buf", tile["buf"]},
                      {"owner", Dictionary{{"serverId", miracleHolder(miracle)}}}};
}

// A taken name is told as -1, a free one as 0. The length is in bytes, not letters. The miracle's
// present name counts as taken too, so it can't be renamed to the same.
Value checkName(LocalHost& host, const Dictionary& params) {
    const std::string name = params.text("nickName");
    const bool isTaken = indexWith(host, WorldCityType::KingdomMiracle, "name", name) > 0;
    return Dictionary{{"exist", isTaken ? -1 : 0}, {"length", static_cast<int>(name.size())}};
}

Value changeName(LocalHost& host, const Dictionary& params) {
    constexpr char kNewName[] = "200021";
    const Dictionary miracle = host.neutralLand().miracle();
    // Here "owner" counts, not who stands inside: the king may still rename a miracle that is
    // being destroyed but not yet lost.
    const bool isOwn = !miracle.empty() && miracle.text("worldid") == params.text("worldid") &&
                       miracle.integer("owner") == host.neutralLand().homeServer();
    if (!isOwn || !isKing(host)) return refusal("host_only_king");
    if (checkName(host, params).dictionary().integer("exist") == -1) return refusal("105251");
    // Paying comes after all other checks, because a refusal later on would leave the gold spent.
    if (const Value no = host.player().spend({.gold = Value(host.configuration().field(kNewName, "price")).number()}))
        return no;
    host.neutralLand().changeMiracle({{"name", params["nickName"]}});
    return Dictionary{{"gold", host.player().gold()}, {"nickName", params["nickName"]}};
}

Value towerDetail(LocalHost& host, const Dictionary& params) {
    const int index = indexWith(host, WorldCityType::NeutralLand_Tower, "uuid", params["uuid"]);
    const Dictionary tile = buildingAt(host, index), tower = tile.dictionary("getLuaMap");
    if (tile.empty()) return refusal("host_building_gone");
    Dictionary reply{{"army", garrisonAt(host, index)},
                     {"maxSoldiers", tile["maxSoldiers"]},
                     {"owner", Dictionary{{"allianceId", tower.text("allianceid")}}}};
    // The soldiers are told only for a tower that still has a "configId"; take() clears both.
    if (!tower.text("configId").empty()) reply.set("soldiers", tile["soldiers"]);
    return reply;
}

/// The king sends home who came from his own kingdom.
Value sendHome(LocalHost& host, const Dictionary& params) {
    // Only armies in a tile's "garrison" can be found here. The player's own marches aren't in it,
    // so for them the answer is that the troops are gone.
    const std::string uuid = params.text("uuid");
    if (!isKing(host)) return refusal("host_only_king");
    for (auto [index, tile] : tiles(host).records()) {
        Array left;
        for (const Value& each : tile.array("garrison")) {
            const Dictionary army = each.dictionary();
            if (army.text("uuid") != uuid || army.integer("serverId") != host.neutralLand().homeServer())
                left.add(each);
        }
        // Nobody was left out, so the army isn't in this building. The first building that loses
        // one ends the search.
        if (left.size() == tile.array("garrison").size()) continue;
        tile.set("garrison", left);
        return Dictionary();
    }
    return refusal("host_troops_gone");
}

// Fights: one soldier falls for one, and whoever has some left holds the building.

int soldiersIn(const Array& groups) {
    int sum = 0;
    for (const Dictionary& group : groups.records()) sum += group.integer("count");
    return sum;
}

// "losses" is shared with the caller and goes down by those who fell, so the next group or army
// bears only the rest. With groups of 100 and 50 and 120 losses, the first is gone, the second
// keeps 30, and 0 is left. The groups are copied and the given list stays as it was.
Array withoutSoldiers(const Array& groups, int& losses) {
    Array left;
    for (const Dictionary& each : groups.records()) {
        Dictionary group = each.copy();
        const int lost = std::min(group.integer("count"), losses);
        losses -= lost;
        group.set("count", group.integer("count") - lost);
        if (group.integer("count") > 0) left.add(group);
    }
    return left;
}

// "losses" is used up across the armies in their order. The total is counted anew from the
// soldiers, and an army with nobody left drops out.
Array withoutTroops(const Array& armies, int losses) {
    Array left;
    for (const Dictionary& each : armies.records()) {
        Dictionary army = each.copy();
        army.set("soldiers", withoutSoldiers(army.array("soldiers"), losses));
        army.set("totalTroops", soldiersIn(army.array("soldiers")));
        if (army.integer("totalTroops") > 0) left.add(army);
    }
    return left;
}

// A tie holds the building, even if nobody is left in it. If the attack fails, the building's
// losses are written into the tile's record; if it succeeds, nothing is written, as take() clears
// both lists.
bool win(Dictionary tile, int troops) {
    const Array guards = tile.array("soldiers"), garrison = tile.array("garrison");
    if (troops > soldiersIn(guards) + troopsOf(garrison)) return true;
    // The guards fall first, and this call lowers "troops" to what the garrison must still bear,
    // so the two lines can't change places. 500 against 300 guards and a garrison of 400: the
    // guards are gone, 200 attackers remain, and 200 of the garrison survive.
    tile.set("soldiers", withoutSoldiers(guards, troops));
    tile.set("garrison", withoutTroops(garrison, troops));
    return false;
}

/// The player's kingdom holds the building from now on.
void take(LocalHost& host, int index) {
    const int home = host.neutralLand().homeServer();
    Dictionary tile = buildingAt(host, index), data = tile.dictionary("getLuaMap");
    tile.set("garrison", Array());
    tile.set("soldiers", Array());
    if (kindOf(tile) == WorldCityType::KingdomMiracle) {
        // If the home kingdom still owns it, the occupiers came too early to have it, and repair
        // goes on from the defence that is left. Otherwise the defence starts to sink, and the
        // miracle is owned only when that is done.
        const bool isWonBack = data.integer("owner") == home;
        Dictionary change = begun(host, data, isWonBack ? Fixing : Destroying);
        change.set("occupy", home);
        return host.neutralLand().changeMiracle(change);
    }
    data.set("owner", home);
    data.set("allianceid", player(host).text("allianceId"));
    data.set("configId", "");
    // The tower's fields were written straight into the record, so the news has to be sent from
    // here; the miracle went through changeMiracle() above.
    host.neutralLand().tell();
    host.postNotification(MSG_MAP_UPDATE_SINGLE, index);
}

// Both outcomes answer true: the march either stays or has been called back.
bool arrive(LocalHost& host, const Dictionary& march) {
    const int index = march.integer("endPointIndex");
    if (isFriendly(host, buildingAt(host, index))) return stay(march);
    if (host.neutralLand().phase() != NeutralLandFight) {
        host.hint(host.text("host_battle_over"));
        callMarchBack(host, march.text("uuid"));
        return true;
    }
    constexpr int kSoldiersForOne = 10;
    // The score must be counted before win() and take(), which change the guards. It is the
    // smaller side divided by ten: a strength of 3000 against 1250 guards gives 125 points. Allies
    // help in the fight below but add no points.
    host.neutralLand().addScore(std::min(strengthOf(march), guardsAt(host, index)) / kSoldiersForOne);
    const bool isWon = win(buildingAt(host, index), strengthOf(march) + march.integer("allies"));
    host.hint(host.text(isWon ? "host_building_taken" : "host_building_held"));
    if (!isWon) {
        callMarchBack(host, march.text("uuid"));
        return true;
    }
    take(host, index);
    return stay(march);
}

}  // namespace

Dictionary buildingAt(LocalHost& host, int index) { return tiles(host).dictionary(std::to_string(index)); }

// A new list is filled, so the player's marches never get into the tile's own "garrison".
Array garrisonAt(LocalHost& host, int index) {
    const Dictionary tile = buildingAt(host, index);
    Array all;
    for (const Value& army : tile.array("garrison")) all.add(army);
    // Whoever comes to attack isn't one of them.
    if (!isFriendly(host, tile)) return all;
    for (const auto& [uuid, march] : host.object("WorldController")->data.dictionary("m_marchInfo").records()) {
        // Marches of other players and those without soldiers are skipped.
        const bool isOwn = march.has("soldiers") && enumNumber(march["ownerType"]) == PlayerSelf;
        if (isOwn && march.integer("endPointIndex") == index) all.add(armyOf(host, march));
    }
    return all;
}

int troopsOf(const Array& armies) {
    int sum = 0;
    for (const Dictionary& army : armies.records()) sum += army.integer("totalTroops");
    return sum;
}

// Only what the tile's record holds; the player's own marches there aren't added.
int guardsAt(LocalHost& host, int index) {
    const Dictionary tile = buildingAt(host, index);
    return tile.integer("troops") + soldiersIn(tile.array("soldiers")) + troopsOf(tile.array("garrison"));
}

// The two effects are percentages and multiply each other: 1000 troops with 50 and 25 are worth
// 1000 * 1.5 * 1.25 = 1875. Fractions are cut off.
int strengthOf(const Dictionary& march) {
    constexpr int kAttack = 3051, kDefence = 3056;
    double strength = march.number("totalTroops");
    for (const int effect : {kAttack, kDefence})
        strength *= 1 + HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", effect) / 100;
    return static_cast<int>(strength);
}

// The answer is what arrive() has to return, so it can end with this call.
bool stay(Dictionary march) {
    march.set("stateType", "StateOccupy");
    return true;
}

static void addGarrisons(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Both kinds share one handler; isFriendly() and take() tell them apart by the tile.
    for (const WorldCityType kind : {WorldCityType::KingdomMiracle, WorldCityType::NeutralLand_Tower}) {
        host.neutralLand().setGarrison(kind,
                                       {.arrive = [&host](const Dictionary& march) { return arrive(host, march); }});
    }
    // The miracle moves on even when no screen asks for it. Without sample data neither this nor
    // the fights are set up.
    host.timers().schedule([&host] { watchMiracle(host); }, 1);
}

static const LocalPart part(addGarrisons);
static const ServerPart answers{{"miracle.detail", &miracleDetail},
                                {"pvp.kingdom.miracle.name.check", &checkName},
                                {"pvp.kingdom.miracle.name.set", &changeName},
                                {"neutral.kingdom.tower.info", &towerDetail},
                                {"kingdom.member.retreat.building", &sendHome}};
