// What stands around the miracle of the neutral land: mines, where marches gather, and the kingdoms' buildings, whose
// skills their players pay for.
#include <algorithm>
#include <cmath>
#include <vector>

#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/WorldCityType.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Garrisons.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"

namespace {

double now(LocalHost& host) { return host.worldTime(); }
double field(LocalHost& host, const std::string& row, const char* name) {
    return Value(host.configuration().field(row, name)).number();
}

Dictionary mineOf(LocalHost& host, const Dictionary& march) { return buildingAt(host, march.integer("endPointIndex")); }

/// The part of a mine that was dug out in this cycle.
constexpr char kDug[] = "dug";

/// One march digs in a mine at a time.
bool isDugIn(LocalHost& host, const Dictionary& march) {
    // A march digs for as long as it has "digStartTime", which dig sets and leaveMine removes. A
    // march that has just arrived doesn't have it yet, so it can't stand in its own way.
    for (const auto& [uuid, other] : host.object("WorldController")->data.dictionary("m_marchInfo").records()) {
        if (other.has("digStartTime") && other["endPointIndex"].integer() == march["endPointIndex"].integer())
            return true;
    }
    return false;
}

/// What the player's troops can still carry home in this cycle.
double roomLeft(LocalHost& host) { return host.neutralLand().mostLoad() - host.neutralLand().load(); }

/// Troops dig there until it is empty. Who holds it has to be beaten first.
bool dig(LocalHost& host, Dictionary march) {
    // Only the first obstacle is told. The holder wins a tie: against 500 troops, a strength of
    // 500 is too little.
    Dictionary mine = mineOf(host, march);
    const std::string id = mine.dictionary("getLuaMap").text("id");
    const char* const obstacle = isDugIn(host, march)                          ? "neutral_mine_busy"
                                 : roomLeft(host) <= 0                         ? "neutral_load_full"
                                 : mine.integer("troops") >= strengthOf(march) ? "host_building_held"
                                                                               : nullptr;
    if (obstacle) {
        host.hint(host.text(obstacle));
        callMarchBack(host, march.text("uuid"));
        // True although the troops turn back, because the march has been dealt with.
        return true;
    }
    // What describes the former holder has to go before the new "detail" is set. The start is kept
    // in milliseconds, so leaveMine divides it by 1000.
    for (const char* holder : {"ownerType", "troops", "detail", "name", "getPlayerInfo"}) mine.remove(holder);
    mine.set("detail", Dictionary{{"occupybegintime", now(host) * 1000}});
    march.set("digStartTime", now(host) * 1000);
    // Only what is left in the mine takes time: with a gather_time of 600 and a quarter dug out,
    // 450 seconds. The timer keeps the uuid and looks the march up again, since it may have left
    // in the meantime; without "digStartTime" it is let alone.
    host.timers().scheduleOnce(
        [&host, uuid = march.text("uuid")] {
            const Dictionary digging = host.object("WorldController")->data.dictionary("m_marchInfo").dictionary(uuid);
            if (digging.has("digStartTime")) callMarchBack(host, uuid);
        },
        static_cast<float>(field(host, id, "gather_time") * (1 - mine.number(kDug))));
    return stay(march);
}

/// What was dug until now comes with the march.
void leaveMine(LocalHost& host, Dictionary march) {
    constexpr double kItemMine = 1;
    Dictionary mine = mineOf(host, march);
    const std::string id = mine.dictionary("getLuaMap").text("id");
    const double start = march.number("digStartTime") / 1000;
    // A march without a start has not dug, such as one that dig sent back at once. It must not
    // touch a mine where another one is digging.
    if (start <= 0) return;
    // This frees the mine for the next march, and keeps the same digging from being counted twice.
    march.remove("digStartTime");
    mine.remove("detail");
    // Here left, dug and share are parts of the full mine, from 0 to 1. The lower bound of 1 keeps
    // the divisions below from dividing by zero.
    const double whole = std::max(1.0, field(host, id, "load")), left = 1 - mine.number(kDug);
    const double dug = std::clamp((now(host) - start) / std::max(1.0, field(host, id, "gather_time")), 0.0, left);
    // What the player's troops can't carry any more stays on the field.
    const double share = std::min(dug, std::max(0.0, roomLeft(host)) / whole);
    // Say load is 1000, num is 40, a quarter was dug out before, half of gather_time has passed
    // and there is room for 250. Then dug is 0.5 but share only 0.25: the player gets 10, his load
    // grows by 250, and the mine stands at 0.5. Goods are rounded down and the load up, so
    // rounding is never in his favour.
    const double amount = std::floor(field(host, id, "num") * share);
    host.neutralLand().addLoad(std::ceil(whole * share));
    // The part dug before is 1 - left. As share is at most left, the sum stays within the whole
    // mine.
    mine.set(kDug, 1 - left + share);
    // The mark stays until followPhase removes it in NeutralLandInit.
    if (mine.number(kDug) >= 1) {
        mine.set("isGone", true);
        host.postNotification(MSG_MAP_UPDATE_SINGLE, march["endPointIndex"]);
    }
    // An item mine pays the player right here. From the others the march takes the resource along,
    // with "goods" as its type.
    if (field(host, id, "type") == kItemMine) {
        if (amount > 0) host.player().give({itemReward(host.configuration().field(id, "goods"), amount)});
    } else {
        march.set("loadType", static_cast<int>(field(host, id, "goods")));
        march.set("load", static_cast<int>(amount));
    }
}

// In seconds. A skill can be used again 2400 seconds after its last use.
constexpr double kWorks = 600, kRests = 1800;

/// The tile of a building; 0 when it isn't there.
int indexOf(LocalHost& host, const std::string& uuid) {
    // Looks only at the map where the player is, and there only at tiles with skills. An empty
    // uuid finds nothing, or it would match a building whose record has none.
    for (const auto& [index, tile] : host.object("WorldController")->data.dictionary("tiles").records()) {
        if (!uuid.empty() && tile.has("skills") && tile.dictionary("getLuaMap").text("uuid") == uuid)
            return Value(index).integer();
    }
    return 0;
}

// Values of "state" in a building's record; countScore adds to the score only under kDefending.
constexpr int kDefending = 2, kProtecting = 5;

/// Whoever stands there in the battle earns for the building.
void countScore(LocalHost& host, Dictionary building, int troops) {
    // Counted when somebody looks, and once more when the battle ends.
    constexpr double kScoreOfTroops = 0.00002;
    // 100000 troops earn 120 in 60 seconds. The number given now is used for all the time since
    // the last count, and the very first count adds nothing.
    if (building.dictionary("getLuaMap").integer("state") == kDefending) {
        const double passed = now(host) - building.number("counted", now(host));
        building.set("score", building.number("score") + passed * troops * kScoreOfTroops);
    }
    // Moves on outside the battle as well; otherwise the first count in a battle would include the
    // time before it.
    building.set("counted", now(host));
}

/// The kingdoms' buildings can be reached in the battle alone.
void followPhase(LocalHost& host, NeutralLandState phase) {
    const Dictionary world = host.object("WorldController")->data;
    // The map "neutral" is among the lands too, so one that prepare copies from it later starts
    // with the right states.
    std::vector<Dictionary> maps{world.dictionary("tiles")};
    for (const auto& [name, land] : world.dictionary("lands").records()) {
        if (name.starts_with("neutral")) maps.push_back(land.dictionary("tiles"));
    }
    for (const Dictionary& tiles : maps) {
        for (const auto& [index, tile] : tiles.records()) {
            // With each cycle the mines are full again.
            if (Dictionary mine = tile; phase == NeutralLandInit && mine.has(kDug)) {
                // watchClock steps through the phases that were missed, so the mines are also
                // refilled when this one passed unseen.
                mine.remove(kDug);
                mine.remove("isGone");
                host.postNotification(MSG_MAP_UPDATE_SINGLE, Value(index).integer());
            }
            if (!tile.has("skills")) continue;
            // Away from there the player has no troops in it.
            countScore(host, tile,
                       std::max(troopsOf(tile.array("garrison")), troopsOf(garrisonAt(host, Value(index).integer()))));
            // Has to follow countScore, which goes by the old state: when the fight ends its last
            // stretch still counts, and when it begins only the time of counting is set.
            tile.dictionary("getLuaMap").set("state", phase == NeutralLandFight ? kDefending : kProtecting);
        }
    }
}

/// One row a kingdom.
Value info(LocalHost& host, const Dictionary& params) {
    constexpr double kPowerOfOne = 3.5;
    const int index = indexOf(host, params.text("uuid"));
    Dictionary building = buildingAt(host, index);
    if (building.empty()) return refusal("host_building_gone");
    // Adds up the armies by kingdom, so several from one kingdom share a row.
    std::map<std::string, int> troops;
    for (const Dictionary& army : garrisonAt(host, index).records())
        troops[army.text("serverId")] += army.integer("totalTroops");
    Array kingdoms;
    int all = 0;
    for (const auto& [kingdom, count] : troops) {
        all += count;
        // The power is rounded down: 101 troops have 353.
        kingdoms.add(Dictionary{{"country", kingdom}, {"power", std::floor(count * kPowerOfOne)}, {"count", count}});
    }
    // Brings the score up to this moment before the answer reads it.
    countScore(host, building, all);
    const Dictionary data = building.dictionary("getLuaMap");
    return Dictionary{{"state", data["state"]},
                      {"itemid", building["itemid"]},
                      {"owner", data["owner"]},
                      {"occupylist", kingdoms},
                      {"time", std::ceil(host.neutralLand().phaseEnds())},
                      {"score", building["score"]}};
}

// The id is read from state, so state has to stay the first member: members are initialised in the
// order of their declaration.
struct Skill {
    Dictionary state;
    std::string id = state.text("id");

    /// It works, then it rests.
    bool works(double time) const { return state.number("used") + kWorks > time; }
    // Used at 1000, a skill works until 1600 and rests from then until 3400. After that neither
    // holds, and it can be used again.
    bool rests(double time) const { return !works(time) && state.number("used") + kWorks + kRests > time; }
};

std::vector<Skill> skillsOf(LocalHost& host, const std::string& building) {
    std::vector<Skill> skills;
    for (const Dictionary& skill : buildingAt(host, indexOf(host, building)).array("skills").records())
        skills.push_back({skill});
    return skills;
}

/// Pairs of a resource and an amount from a skill's configuration.
std::vector<std::pair<int, double>> amounts(LocalHost& host, const std::string& skill, const char* name) {
    // "2;500|3;100" gives 500 of resource 2 and 100 of resource 3. A piece without exactly two
    // parts is left out.
    std::vector<std::pair<int, double>> result;
    for (const std::string& pair : CCCommonUtilsForLua::splitString(host.configuration().field(skill, name), "|")) {
        const auto parts = CCCommonUtilsForLua::splitString(pair, ";");
        if (parts.size() == 2) result.emplace_back(Value(parts[0]).integer(), Value(parts[1]).number());
    }
    return result;
}

// Each resource has to reach its own cost; too much of one doesn't make up for another. A skill
// without a cost counts as paid, since all_of is true for an empty list.
bool isPaid(LocalHost& host, const Skill& skill) {
    const auto needed = amounts(host, skill.id, "cost");
    return std::ranges::all_of(needed, [&](const auto& part) {
        return skill.state.dictionary("given").number(std::to_string(part.first)) >= part.second;
    });
}

Value listSkills(LocalHost& host, const std::string& building) {
    if (indexOf(host, building) == 0) return refusal("host_building_gone");
    Array list;
    for (const Skill& skill : skillsOf(host, building)) {
        Array given;
        for (const auto& [type, amount] : amounts(host, skill.id, "cost"))
            given.add(
                Dictionary{{"type", type}, {"count", skill.state.dictionary("given").number(std::to_string(type))}});
        const bool works = skill.works(now(host)), rests = skill.rests(now(host));
        // For a skill used at 1000 this is 1600 while it works, 3400 while it rests and 0
        // otherwise. "skillstate" is 0 only during the rest, so a working skill differs from a
        // ready one by "cdtime" alone.
        const double end = works || rests ? skill.state.number("used") + kWorks + (rests ? kRests : 0) : 0;
        list.add(Dictionary{
            {"skillid", skill.id},
            {"type", 1},
            {"attachment",
             Dictionary{{"resourcelist", given}, {"skillstate", rests ? 0 : 1}, {"cdtime", std::ceil(end)}}}});
    }
    return Dictionary{{"skilllist", list}};
}

// A full skill is refused before anything is spent, and a donation is recorded only once spend has
// let it through. Amounts aren't cut to fit: with a cost of 1000 and 300 at a time, the fourth
// donation makes 1200 and the fifth is refused.
Value donate(LocalHost& host, Skill skill) {
    if (isPaid(host, skill)) return refusal("host_skill_full");
    if (const Value no = host.player().spend({.resources = amounts(host, skill.id, "donate_once")})) return no;
    Dictionary given = skill.state.dictionary("given");
    for (const auto& [type, amount] : amounts(host, skill.id, "donate_once")) {
        given.set(std::to_string(type), given.number(std::to_string(type)) + amount);
    }
    return Dictionary{{"resource", host.player().totals()}};
}

Value use(LocalHost& host, Skill skill) {
    const std::string right = host.configuration().field(skill.id, "right");
    const std::string office = host.player().record().text("officer");
    const auto offices = CCCommonUtilsForLua::splitString(right, ";");
    // With "0" everybody may use the skill; otherwise the player's office has to be one of those
    // listed.
    if (right != "0" && std::ranges::find(offices, office) == offices.end()) return refusal("host_skill_office");
    if (skill.works(now(host))) return refusal("host_skill_works");
    if (skill.rests(now(host))) return refusal("190545");
    if (!isPaid(host, skill)) return refusal("host_skill_needs");
    // What was given is used up, so the next use has to be paid for again.
    skill.state.set("given", Dictionary());
    skill.state.set("used", now(host));
    // The buff ends together with the working time, as both run for kWorks from now.
    host.neutralLand().addBuff(host.configuration().row(skill.id).integer("effect"), field(host, skill.id, "value"),
                               now(host) + kWorks);
    return Dictionary();
}

}  // namespace

static void addNeutralPlaces(LocalHost& host) {
    if (!host.hasSampleData()) return;
    NeutralLand& land = host.neutralLand();
    land.setGarrison(WorldCityType::NeutralLand_Resource,
                     {.arrive = [&host](const Dictionary& march) { return dig(host, march); },
                      .leave = [&host](const Dictionary& march) { leaveMine(host, march); }});
    for (const WorldCityType kind : {WorldCityType::KingdomAttBuilding, WorldCityType::KingdomDefBuilding}) {
        // There is nothing to settle when troops go from here, so leave stays empty and
        // NeutralLand::leave passes over it.
        land.setGarrison(kind, {.arrive = [](const Dictionary& march) { return stay(march); }});
    }
    land.atPhase([&host](NeutralLandState phase) { followPhase(host, phase); });
    host.server().handle("ad.info", [&host](const Dictionary& params) { return info(host, params); });
    host.server().handle("ad.skillinfo",
                         [&host](const Dictionary& params) { return listSkills(host, params.text("uuid")); });
    // Both functions take the same arguments, so one handler checks building and skill for them.
    // It keeps its own copy of the function pointer, since this list is gone by the time a request
    // comes.
    for (const auto& [command, act] : {std::pair{"ad.donate", &donate}, {"ad.skillusing", &use}}) {
        host.server().handle(command, [&host, act = act](const Dictionary& params) -> Value {
            const Dictionary building = buildingAt(host, indexOf(host, params.text("uuid")));
            // A building that wasn't found passes this check, but it has no skills, so the request
            // ends at the last refusal. An unknown skill ends there too.
            if (!building.empty() &&
                building.dictionary("getLuaMap").integer("owner") != host.neutralLand().homeServer())
                return refusal("host_skill_foreign");
            for (const Skill& skill : skillsOf(host, params.text("uuid"))) {
                if (skill.id == params.text("skillid")) return act(host, skill);
            }
            return refusal("host_building_gone");
        });
    }
}

static const LocalPart part(addNeutralPlaces);
