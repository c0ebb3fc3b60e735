/*
 * Runs the neutral land: a clock that repeats five phases, the way in and out, and what the player
 * has gathered, earned and been given there. The phase is worked out from the world time whenever
 * somebody asks. A timer compares it once a second with the phase last announced and runs the
 * handlers for the phases passed since. A change to what the player has goes through tell, which
 * writes it into the activity data and pushes it to the feature layer. Requests are answered and
 * phases announced only after open has run.
 */
#include "local/game/NeutralLand.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "game/NeutralLand/NeutralLandManager.h"
#include "host/EnumNumber.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/ServerInfo.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Garrisons.h"
#include "local/game/WorldTiles.h"

namespace {

struct Phase {
    NeutralLandState state;
    double seconds;
};
// The seconds have to add up to kWholeCycle: 1800 + 120 + 1800 + 300 + 180 = 4200. Otherwise
// phaseAt would cut the last phase short or give it a negative rest. The first row also marks
// where a cycle starts, and watchClock counts by it.
constexpr Phase kCycle[] = {{NeutralLandFight, 1800},
                            {NeutralLandPreCarry, 120},
                            {NeutralLandCarry, 1800},
                            {NeutralLandInit, 300},
                            {NeutralLandPreFight, 180}};
constexpr double kWholeCycle = 4200;
constexpr int kMiracleType = 1;
constexpr std::string_view kEvent = "57131";
/// Seconds between leaving and entering again.
constexpr int kRest = 300;

// The phase refers into kCycle, which lasts as long as the program, so a Now may be returned and
// kept.
struct Now {
    const Phase& phase;
    double left;
};
// Takes off whole cycles, then one phase after another until the rest lies within one. 5000
// seconds leave 800, which is the fight with 1000 left; 6000 leave 1800, which is the very start
// of the second phase with 120 left.
Now phaseAt(double seconds) {
    double passed = std::fmod(seconds, kWholeCycle);
    // std::fmod keeps the sign of the time, which is negative when the clock was set back before
    // the beginning: -100 becomes 4100, in the last phase with 100 left.
    if (passed < 0) passed += kWholeCycle;
    const Phase* phase = std::begin(kCycle);
    while (passed >= phase->seconds && phase + 1 != std::end(kCycle)) passed -= (phase++)->seconds;
    return {*phase, phase->seconds - passed};
}

// The last phase leads back to the first. The phase has to be in kCycle, as std::next must not go
// past the end.
NeutralLandState after(NeutralLandState phase) {
    const auto next = std::next(std::ranges::find(kCycle, phase, &Phase::state));
    return next == std::end(kCycle) ? kCycle[0].state : next->state;
}

bool isOpen(const char* feature) { return HostRef::named("CCCommonUtilsForLua").call<bool>("isFunOpenByKey", feature); }

}  // namespace

// The first fight starts with this object, so the phases don't depend on when open is called.
NeutralLand::NeutralLand(LocalHost& host) : host_(host), begins_(host.worldTime()) {}

void NeutralLand::open() {
    constexpr float kOften = 1;
    // Without this the first tick would walk on from NeutralLandInit and announce phases that
    // never began.
    told_ = phase();
    host_.timers().schedule([this] { watchClock(); }, kOften);
    GameServer& server = host_.server();
    load_ = server.beginning().number("neutralload");
    earned_ = server.canned("neutral.rank").number("myScore");
    server.addToLogin([this](const Dictionary& login) { fillLogin(login); });
    server.handle("neutral.enter",
                  [this](const Dictionary& params) { return enter(params.integer("neutralServerId")); });
    server.handle("neutral.leave", [this](const Dictionary&) { return goHome(); });
    server.handle("neutral.info", [this](const Dictionary& params) { return info(params.integer("neutralServerId")); });
    server.handle("neutral.worldinfo.list", [this](const Dictionary&) {
        // When no group is found, as for land 0 at home, group 1 is taken, the same that enter
        // admits.
        const int group = lands().dictionary(std::to_string(land())).integer("group", 1);
        Array list;
        for (const auto& [id, record] : lands().records()) {
            if (record.integer("group") != group) continue;
            list.add(Dictionary{{"worldid", Value(id).integer()},
                                {"type", record["type"]},
                                {"owner", record["owner"]},
                                {"stage", std::to_string(phase())}});
        }
        return Dictionary{{"infolist", list}};
    });
}

NeutralLandState NeutralLand::phase() const { return phaseAt(host_.worldTime() - begins_).phase.state; }
double NeutralLand::phaseEnds() const { return host_.worldTime() + phaseAt(host_.worldTime() - begins_).left; }

// Adds the full length of each later phase up to the one asked for. With 1000 seconds left of the
// fight, the end of NeutralLandCarry is 1000 + 120 + 1800 = 2920 seconds away; for the current
// phase it is just phaseEnds. The phase has to be in kCycle, as nothing else stops the loop.
double NeutralLand::endOf(NeutralLandState last) const {
    double end = phaseEnds();
    for (NeutralLandState each = phase(); each != last;) {
        each = after(each);
        end += std::ranges::find(kCycle, each, &Phase::state)->seconds;
    }
    return end;
}

bool NeutralLand::isThere() const { return GlobalData::isOnNeutralServer(); }
int NeutralLand::homeServer() const { return GlobalData::playerInfo().homeServerId(); }
int NeutralLand::land() const { return isThere() ? GlobalData::playerInfo().selfServerId() : 0; }
Dictionary NeutralLand::lands() const { return host_.object("ActivityController")->data.dictionary("neutralLands"); }

double NeutralLand::mostLoad() const { return NeutralLandManager::loadLimit(heldTowers().load); }

NeutralLand::Towers NeutralLand::heldTowers() const {
    const Dictionary world = host_.object("WorldController")->data;
    // On the land, the world's own data is the land's map. From home it is the one kept for the
    // land entered last, or "neutral" before the first visit.
    const Dictionary land = isThere() ? world : world.dictionary("lands").dictionary(map_);
    const std::string alliance = host_.player().record().text("allianceId");
    Towers held;
    for (const auto& [index, tile] : land.dictionary("tiles").records()) {
        const Dictionary tower = tile.dictionary("getLuaMap");
        if (static_cast<WorldCityType>(enumNumber(tile["cityType"])) != WorldCityType::NeutralLand_Tower) continue;
        // Without the first check, a player with no alliance would match the towers that nobody
        // holds.
        if (alliance.empty() || tower.text("allianceid") != alliance) continue;
        const auto given = split(host_.configuration().field(tower.text("itemid"), "base_num"), ';');
        // The speed comes first: "5;10" adds 5 to the speed and 10 to the load. A text without
        // exactly two parts gives nothing.
        if (given.size() != 2) continue;
        held.speed += Value(given[0]).number();
        held.load += Value(given[1]).number();
    }
    return held;
}

// A negative amount takes load away, though never below 0. Nothing is cut off at mostLoad, so the
// caller has to look at the room left first, as leaveMine does.
void NeutralLand::addLoad(double load) {
    load_ = std::max(0.0, load_ + load);
    tell();
}

void NeutralLand::addScore(double score) {
    earned_ += score;
    host_.player().addResource(WorldResourceType::newNeutralScore, score);
    tell();
}

void NeutralLand::beginCycle() {
    earned_ = load_ = 0;
    tell();
}

// Buffs of one effect stay apart here, each with its own end, and state adds them up. They go with
// the first tick of watchClock after that end, so one may last about a second longer.
void NeutralLand::addBuff(int effect, double value, double until) {
    buffs_.push_back({effect, value, until});
    tell();
}

// The first row of that type counts; 0 means that there is none.
int NeutralLand::miracleTile() const {
    for (const auto& [id, row] : host_.configuration().rows("item_neutralServer_building")) {
        if (row.integer("type") == kMiracleType) return WorldTiles::indexOf(row.integer("x"), row.integer("y"));
    }
    return 0;
}

Dictionary NeutralLand::miracle() const {
    return isThere() ? buildingAt(host_, miracleTile()).dictionary("getLuaMap") : Dictionary();
}

double NeutralLand::miracleGives() const { return buildingAt(host_, miracleTile()).dictionary("buf").number("value"); }

// Merges the change into the miracle's record, then carries name and owner over to the land's
// record, from which prepare and the list of lands take them. At home the record is empty and
// nothing changes.
void NeutralLand::changeMiracle(const Dictionary& change) {
    Dictionary record = miracle();
    if (record.empty()) return;
    for (const auto& [key, value] : change) record.set(key, value);
    // Each land's miracle keeps its own.
    if (change.has("name")) lands().dictionary(record.text("worldid")).set("miracleName", change["name"]);
    // Whoever has the miracle holds the land.
    if (Dictionary held = lands().dictionary(record.text("worldid")); !held.empty()) held.set("owner", record["owner"]);
    host_.push("push.world.building", record.copy());
    // The attack bonus in state goes by the owner, so a new owner calls for another push.
    if (change.has("owner")) tell();
    host_.postNotification(MSG_MAP_UPDATE_SINGLE, miracleTile());
}

const NeutralLand::Garrison* NeutralLand::garrisonAt(const Dictionary& march) const {
    const Dictionary tile =
        HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", march["endPointIndex"]);
    // A LuaNewTile has its real kind in "luaType", and garrisons are looked up by that one.
    const auto kind = static_cast<WorldCityType>(tile.integer("cityType"));
    return findIn(garrisons_,
                  kind == WorldCityType::LuaNewTile ? static_cast<WorldCityType>(enumNumber(tile["luaType"])) : kind);
}

// False when the kind of tile has no garrison, or one without an arrive function.
bool NeutralLand::arrive(const Dictionary& march) const {
    const Garrison* garrison = garrisonAt(march);
    return garrison && garrison->arrive && garrison->arrive(march);
}

void NeutralLand::leave(const Dictionary& march) const {
    const Garrison* garrison = garrisonAt(march);
    // A garrison may come without leave, and calling an empty std::function throws.
    if (garrison && garrison->leave) garrison->leave(march);
}

/// The lands look alike at first, but each has its own holder, whose troops are in the miracle.
void NeutralLand::prepare(int land) {
    Dictionary maps = host_.object("WorldController")->data.dictionary("lands");
    map_ = "neutral " + std::to_string(land);
    // A map is copied once for each land and then kept, so the next visit finds it as it was left.
    // The name is set before this, because heldTowers needs it on every visit.
    if (maps.has(map_)) return;
    maps.set(map_, maps.dictionary("neutral").copy());
    const int holder = lands().dictionary(std::to_string(land)).integer("owner"), miracle = miracleTile();
    for (const auto& [index, tile] : maps.dictionary(map_).dictionary("tiles").records()) {
        Dictionary record = tile.dictionary("getLuaMap");
        if (!record.has("worldid")) continue;
        record.set("worldid", land);
        if (Value(index).integer() != miracle) continue;
        // Has to run before the owner is overwritten below, since the troops are found by the old
        // one: if the copied map has owner 3 and the land belongs to 7, the armies of 3 become
        // armies of 7 and the others stay.
        for (Dictionary army : tile.array("garrison").records()) {
            if (army.integer("serverId") == record.integer("owner")) army.set("serverId", holder);
        }
        for (const char* key : {"owner", "occupy"}) record.set(key, holder);
        record.set("name", lands().dictionary(std::to_string(land)).text("miracleName"));
    }
}

// All refusals come before prepare, so a refused player keeps the map that he had. For a player of
// kingdom 5 who enters land 2, the answer has 5 as crossFightSrcServerId and 2 for the other two.
Value NeutralLand::enter(int land) {
    const Dictionary target = lands().dictionary(std::to_string(land));
    const NeutralLandState now = phase();
    const bool isFight = now == NeutralLandFight;
    if (GlobalData::playerInfo().isAwayFromHome()) return refusal("115869");
    if (target.empty() || target.integer("group") != 1) return refusal("host_neutral_other_group");
    if (!isFight && now != NeutralLandCarry) return refusal(now == NeutralLandPreCarry ? "165180" : "165179");
    // One switch is for the land as a whole, the other for what the current phase offers.
    if (!isOpen("neutral_server_main") || !isOpen(isFight ? "neutral_server_fight" : "neutral_server_collect"))
        return refusal("102517");
    if (mayEnter_ > host_.worldTime()) return refusal("host_neutral_tired");
    prepare(land);
    return Dictionary{
        {"serverType", SERVER_NEUTRAL_LAND},
        {"land", map_},
        {"login", Dictionary()},
        {"player",
         Dictionary{{"crossFightSrcServerId", homeServer()}, {"selfServerId", land}, {"currentServerId", land}}}};
}

/// Who has left needs a rest before he enters again.
Value NeutralLand::goHome() {
    if (!isThere()) return refusal("host_neutral_at_home");
    const int home = homeServer();
    mayEnter_ = host_.worldTime() + kRest;
    return Dictionary{
        {"serverType", SERVER_NORMAL},
        {"login", Dictionary()},
        {"player", Dictionary{{"crossFightSrcServerId", -1}, {"selfServerId", home}, {"currentServerId", home}}}};
}

Value NeutralLand::info(int land) const {
    const Dictionary target = lands().dictionary(std::to_string(land));
    if (target.empty()) return refusal("host_neutral_unknown");
    // "eneTime" is in milliseconds, while phaseEnds counts seconds. The player's own group is
    // always 1, in line with the check in enter.
    return Dictionary{{"name", host_.text(target.text("name"))},
                      {"owner", target["owner"]},
                      {"eneTime", phaseEnds() * 1000},
                      {"state", phase()},
                      {"myGroupId", 1},
                      {"targetGroupId", target["group"]},
                      {"resType", target["resType"]}};
}

/// A buff of the land helps whoever is there.
Dictionary NeutralLand::state() const {
    constexpr int kMarchSpeed = 3005, kAttack = 3051, kFaster = 20;
    const Towers towers = heldTowers();
    Array buffs;
    if (isThere()) {
        // The first of an effect counts, so each has one.
        std::map<int, double> sums{{kMarchSpeed, kFaster + towers.speed}};
        if (const Dictionary standing = miracle(); standing.integer("owner") == homeServer())
            sums[kAttack] = miracleGives();
        // An effect that isn't in the map yet starts at 0. The basic 20, towers with 5 and a buff
        // of 10 for kMarchSpeed make a single entry of 35.
        for (const Buff& buff : buffs_) sums[buff.effect] += buff.value;
        for (const auto& [effect, value] : sums) buffs.add(Dictionary{{"id", effect}, {"value", value}});
    }
    return {{"neutralload", load_}, {"addiload", towers.load}, {"neutralstate", phase()}, {"neutralbufflist", buffs}};
}

// The login gets the same keys that tell pushes later, which is why show is enough at the end.
void NeutralLand::fillLogin(Dictionary login) const {
    for (const auto& [key, value] : state()) login.set(key, value);
    const Dictionary standing = miracle();
    for (const char* key : {"maxdef", "curdef", "state", "speed", "starttime", "updatetime"}) {
        // "maxdef" becomes "miraclemaxdef". At home the miracle's record is empty, so none of
        // these are set.
        if (standing.has(key)) login.set(std::string("miracle") + key, standing[key]);
    }
    login.dictionary("dataConfig").set("neutral_CD_time", kRest);
    show();
}

// The place is 0 until rankBy has been called, and the time of the next entry goes out in
// milliseconds.
void NeutralLand::show() const {
    Dictionary events = host_.object("ActivityController")->data;
    for (const auto& [name, value] : Dictionary{{"m_neutralState", phase()},
                                                {"m_neutralCarry", load_},
                                                {"m_neutralTotalAdd", heldTowers().load},
                                                {"m_neutralLoadLimit", mostLoad()},
                                                {"m_neutralScore", earned_},
                                                {"m_neutralMyRank", placeOf_ ? placeOf_(earned_) : 0},
                                                {"m_neutralEnterCD", mayEnter_ * 1000}}) {
        events.set(name, value);
    }
    // The event lasts as long as a phase, and goes on with the next one.
    eventOf(host_, kEvent).set("endTime", std::ceil(phaseEnds()));
}

void NeutralLand::tell() const {
    show();
    host_.push("push.user.neutral.info", state());
}

void NeutralLand::watchClock() {
    const NeutralLandState now = phase();
    const double cycle = std::floor((host_.worldTime() - begins_) / kWholeCycle);
    // Ended buffs are removed before any tell, so the pushed state no longer contains them.
    const bool hasEnded =
        std::erase_if(buffs_, [this](const Buff& buff) { return buff.until <= host_.worldTime(); }) > 0;
    // Who was away for a while has missed none of the phases, but a whole cycle at most.
    cycle_ = std::clamp(cycle_, cycle - 1, cycle);
    if (cycle_ == cycle && told_ == now) {
        if (hasEnded) tell();
        return;
    }
    // One push covers all the steps below; it already has the current phase.
    tell();
    // Both conditions are needed, as the same phase may belong to a later cycle. If
    // NeutralLandCarry of cycle 0 was announced last and it is now the fight of cycle 3, cycle_ is
    // first raised to 2; the steps are then NeutralLandInit, NeutralLandPreFight and the fight,
    // which makes it 3. A handler has to go by its argument, because phase() is already at the end
    // of this walk.
    while (cycle_ < cycle || told_ != now) {
        told_ = after(told_);
        if (told_ == kCycle[0].state) ++cycle_;
        for (const auto& begin : atPhase_) begin(told_);
    }
}

// Without sample data there is no timer, so no phase is announced, though phase() can still be
// asked.
static void addNeutralLand(LocalHost& host) {
    if (host.hasSampleData()) host.neutralLand().open();
}

static const LocalPart part(addNeutralLand);
