/*
 * Moves the player's marches through their whole life: leaving, arriving, gathering or fighting,
 * and coming home. A march is a record in `m_marchInfo`; send() stamps and stores it, a timer
 * hands it to gather() or to the scouts' action, callMarchBack() turns it round, and comeHome()
 * pays out and removes it. No step waits for another directly: atArrival() sets a timer, which
 * acts only if the record still has the end it was set for. So the stamps must be written before
 * the timer is set. Stamps are in milliseconds, while durations passed between functions are in
 * seconds.
 */
#include "local/game/Marches.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Format.h"
#include "game/NewDragon/DragonManager.h"
#include "host/EnumNumber.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Resources.h"
#include "local/Tables.h"
#include "local/game/CivFortresses.h"
#include "local/game/Garrisons.h"
#include "local/game/Mails.h"
#include "local/game/NeutralLand.h"
#include "local/game/WorldTiles.h"

namespace {

Dictionary marches(LocalHost& host) { return host.object("WorldController")->data.dictionary("m_marchInfo"); }
int homeIndex() { return HostRef::named("WorldController").call<int>("getSelfCityIndex"); }

/// `speed`: what heroes add, in percent.
double secondsBetween(int from, int to, double speed) {
    constexpr int kFaster = 3005;
    speed += HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kFaster);
    const Vec2 way = WorldTiles::pointOf(to) - WorldTiles::pointOf(from);
    // Two seconds for each unit of straight distance, held between 5 and 90, and only then divided
    // by the speed. A way of 30 by 40 is 50 long, which gives 100, is cut to 90, and takes 60
    // seconds at 50 percent more speed. As the bonus comes last, a short way can fall below 5
    // seconds.
    return std::clamp(std::hypot(way.x, way.y) * 2.0, 5.0, 90.0) / (1 + speed / 100);
}

/// The game server says how the heroes of a march are, when it leaves and when it is home. Without an id they are home.
void tellHeroes(LocalHost& host, const std::string& list, const std::string& uuid) {
    if (list.empty()) return;
    host.server().send("newheroes.march", {{"heroes", list}, {"uuid", uuid}},
                       [&host](const Dictionary& reply) { host.fireEvent("update_heroMarchInfo", reply); });
}

/// So with the dragon, which is away until the march is home.
void tellDragon(LocalHost& host, const std::string& dragon, bool inMarch) {
    if (dragon.empty()) return;
    host.server().send("petdragon.march", {{"petDragonUid", dragon}, {"inMarch", inMarch ? 1 : 0}},
                       [](const Dictionary& reply) { DragonManager::getInstance().setDragonMarchState(reply); });
}

/// Runs once the march has ended this way, unless it was turned round or is gone.
void atArrival(LocalHost& host, const std::string& uuid, double seconds, std::function<void(Dictionary)> action) {
    // The end stamp serves as the mark of this stretch of the way, so it must already stand in the
    // stored record. A march that left at 0 and is due at 60000 gets the end 40000 when it is
    // turned at 20000. The old timer still fires at 60000, sees another end and does nothing.
    const double due = marches(host).dictionary(uuid).number("endStamp");
    host.timers().scheduleOnce(
        [&host, uuid, due, action = std::move(action)] {
            // Looked up afresh, since the record may have been changed or removed while the timer
            // ran.
            const Dictionary march = marches(host).dictionary(uuid);
            if (!march.empty() && march.number("endStamp") == due) action(march);
        },
        seconds);
}

// Callers go on using the march after this call, so the function relies on the `Dictionary` it
// gets sharing its fields with theirs. World time is in seconds: at 1000, a way of 60 seconds is
// stamped from 1000000 to 1060000.
void leave(LocalHost& host, Dictionary march, int from, int to, double seconds) {
    const double now = host.worldTime() * 1000;
    march.set("startPointIndex", from);
    march.set("endPointIndex", to);
    march.set("startStamp", now);
    march.set("endStamp", now + seconds * 1000);
}

/// A guardian's data when it is the player's own.
Dictionary ownGuardian(LocalHost& host, const Value& index) {
    const Dictionary info = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", index);
    const std::string player = host.player().record().text("uid");
    const bool isGuardian = info.integer("cityType") == static_cast<int>(WorldCityType::DEFENSOR);
    return isGuardian && info.dictionary("getLuaData").text("uid") == player ? info.dictionary("getLuaData")
                                                                             : Dictionary();
}

/// The march's soldiers leave the city, or are back in it with `sign` -1.
void moveSoldiers(LocalHost& host, const Dictionary& march, int sign) {
    for (const Dictionary& soldiers : march.array("soldiers").records()) {
        Dictionary army = host.object("GlobalData")->data.dictionary("armyList").dictionary(soldiers.text("armyId"));
        // A kind the city does not know is passed over.
        if (army.empty()) continue;
        const double count = sign * soldiers.number("count");
        // Of 1000 free soldiers, 300 leaving makes 700 free and 300 marching; the same call with
        // -1 puts them back. Neither number may fall below zero, even if the army changed in
        // between.
        army.set("free", static_cast<std::int64_t>(std::max(0.0, army.number("free") - count)));
        army.set("march", static_cast<std::int64_t>(std::max(0.0, army.number("march") + count)));
    }
    host.postNotification(MSG_TROOPS_CHANGE);
}

/// One in fifty comes home to the hospital.
void woundSome(LocalHost& host, const Dictionary& march) {
    constexpr double kOneIn = 50;
    const Dictionary data = host.object("GlobalData")->data;
    Dictionary wounded = data.dictionary("treatList");
    for (Dictionary soldiers : march.array("soldiers").records()) {
        const std::string kind = soldiers.text("armyId");
        Dictionary army = data.dictionary("armyList").dictionary(kind);
        // Rounded down, so fewer than 50 of a kind lose nobody, while 120 lose 2.
        const double hurt = std::floor(soldiers.number("count") / kOneIn);
        // The wounded are taken from the march as well as from the army's marching number. When
        // moveSoldiers() later brings the march home, only the other 118 become free again and the
        // marching number still comes out even.
        soldiers.set("count", soldiers.number("count") - hurt);
        army.set("march", std::max(0.0, army.number("march") - hurt));
        // Added to those of this kind who are in the hospital already.
        wounded.set(kind, Dictionary{{"armyId", kind}, {"dead", wounded.dictionary(kind).number("dead") + hurt}});
    }
}

/// A letter tells of it. Whatever was fought there is gone, but for a lord's city.
void winFight(LocalHost& host, const Dictionary& march, const Dictionary& info) {
    if (info.integer("cityType") != static_cast<int>(WorldCityType::PlayerCity)) {
        const std::string index = march.text("endPointIndex");
        // The tile's record is replaced as a whole by the mark that it is gone, and then the map
        // draws it again.
        host.object("WorldController")->data.dictionary("tiles").set(index, Dictionary{{"isGone", true}});
        HostRef::named("WorldMapView").call("redrawTile", march["endPointIndex"]);
    }
    woundSome(host, march);
    // The letter names the load, so gather() has to set it before the fight is told.
    const std::string name = info.text("name"), load = CC_CMDITOA(march.integer64("load"));
    writeLetter(host, host.text("host_fight_won", name, load), host.text("host_fight_loot", name, load),
                info.dictionary("getPlayerInfo"));
}

/// What its soldiers can carry, with all that strengthens them; 0 for a march that names none.
double mostLoad(LocalHost& host, const Dictionary& march) {
    constexpr int kMoreOfTroops = 6, kMoreOfMarches = 3007;
    const HostRef common = HostRef::named("CCCommonUtilsForLua");
    double load = 0;
    for (const Dictionary& soldiers : march.array("soldiers").records()) {
        const Dictionary armies = host.object("GlobalData")->data.dictionary("armyList");
        load += soldiers.number("count") * armies.dictionary(soldiers.text("armyId")).number("load");
    }
    // The percentages are added up before they are applied, not multiplied with each other. Heroes
    // with 10 and two effects of 5 each make it 120.
    return portion(load, 100 + march.number("heroLoad") + common.call<double>("getEffectValueByNum", kMoreOfTroops) +
                             common.call<double>("getEffectValueByNum", kMoreOfMarches));
}

// Decides what happens at the goal. The checks run from the special tiles to the ordinary ones,
// and the first that fits ends the function; only an ordinary tile gives a load here and sets the
// timer for the way back.
void gather(LocalHost& host, Dictionary march) {
    constexpr double kSeconds = 10;
    constexpr int kFaster = 3054;
    // Whichever of the two answers true has taken the march over. Neutral land is not asked about
    // a march that a fortress has taken.
    if (arriveAtFortress(host, march) || host.neutralLand().arrive(march)) return;
    // Troops at the player's own guardian stay there as its garrison. No timer is set for them, so
    // they stand until callMarchBack() takes them away.
    if (Dictionary guardian = ownGuardian(host, march["endPointIndex"]); !guardian.empty()) {
        march.set("stateType", "StateOccupy");
        guardian.set("sn", march["totalTroops"]);
        return;
    }
    const Dictionary info =
        HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", march["endPointIndex"]);
    // The tile may have been emptied while the march was on its way. It then turns back without a
    // load.
    if (info.empty()) {
        host.hint(host.text("host_building_gone"));
        return callMarchBack(host, march.text("uuid"));
    }
    const bool isGathered = info.integer("cityType") == static_cast<int>(WorldCityType::Resource);
    // Only resource tiles name what they yield; everything else pays in food.
    const int type = isGathered ? info.integer("resType") : static_cast<int>(WorldResourceType::Food);
    march.set("stateType", "StateOccupy");
    march.set("loadType", type);
    // A level below 1 counts as 1. Level 3 yields 6000 of an ordinary resource but 30 of gold.
    const double load = (type == WorldResourceType::Gold ? 10 : 2000) * std::max(1, info.integer("level"));
    // Stages of the expedition help those who gather and those who hunt.
    constexpr int kMoreGathered = 894, kMoreLoot = 900;
    const double more = HostRef::named("CCCommonUtilsForLua")
                            .call<double>("getEffectValueByNum", isGathered ? kMoreGathered : kMoreLoot);
    const double most = mostLoad(host, march), found = portion(load, 100 + more);
    // What was found is cut to what the soldiers can carry: 6000 found with room for 4500 gives
    // 4500. Room of 0 means that there is nothing to measure by, and the whole 6000 is taken.
    march.set("load", static_cast<int>(most > 0 ? std::min(most, found) : found));
    const auto kind = static_cast<WorldCityType>(info.integer("cityType"));
    // Remembered for comeHome(), which reports only gathered goods as a deed of gathering, not
    // loot.
    march.set("isLoot", !isGathered);
    if (kind == WorldCityType::Barbarian)
        host.deeds().tell({Did::Hunted, march.text("endPointIndex"), 1, info.integer("level")});
    if (kind == WorldCityType::PlayerCity || kind == WorldCityType::Barbarian || kind == WorldCityType::DEFENSOR)
        winFight(host, march, info);
    if (kind == WorldCityType::PlayerCity) {
        host.deeds().tell({Did::Raided});
        host.server().ask("host.general.capture", info.dictionary("getPlayerInfo"));
    }
    const std::string uuid = march.text("uuid");
    const double faster = HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kFaster);
    // Gathering takes 10 seconds, or 8 with 25 percent more speed; a fight is over after one. The
    // end stamp is not touched here, so calling the march back by hand changes it and silences
    // this timer.
    atArrival(host, uuid, isGathered ? kSeconds / (1 + faster / 100) : 1,
              [&host, uuid](const Dictionary&) { callMarchBack(host, uuid); });
}

void comeHome(LocalHost& host, const Dictionary& march) {
    const std::string uuid = march.text("uuid");
    const ResourceKind* kind = resourceKind(march.integer("loadType"));
    // Both are needed: the kind must be known, and a march that carried nothing must not pay out
    // or show a hint.
    if (const int load = march.integer("load"); kind && load > 0) {
        host.player().addResource(kind->type, load);
        if (!march.boolean("isLoot"))
            host.deeds().tell({Did::Gathered, std::to_string(kind->type), static_cast<double>(load)});
        host.hint(host.text("host_march_back") + " " + host.text(kind->name) + " x" + CC_CMDITOA(load));
    }
    // Filled by holdTile() when a march has stood its time; it is paid besides any load.
    if (const Array award = march.array("award"); !award.empty()) {
        giveAndTell(host, "host_march_back", award);
        for (const Dictionary& reward : award.records()) {
            // The -1 stands for a reward without a type. Rewards that are no resource give a
            // negative number and are not told as gathered.
            const int resource = resourceOfReward(reward.integer("type", -1));
            if (resource >= 0) host.deeds().tell({Did::Gathered, std::to_string(resource), reward.number("value")});
        }
    }
    // With the record gone, a timer that still waits for this march finds nothing and does not pay
    // a second time.
    marches(host).remove(uuid);
    moveSoldiers(host, march, -1);
    tellHeroes(host, march.text("heroes"), "");
    tellDragon(host, march.text("dragon"), false);
}

/// Every kind of march needs one of the player's marches, and goes to somebody else.
bool canLeave(LocalHost& host, int toIndex) {
    // Without sample data neither the number of marches nor the goal is checked here.
    if (!host.hasSampleData()) return true;
    const HostRef world = HostRef::named("WorldController");
    if (world.call<int>("getCurrentMarchCount") >= world.call<int>("getMaxMarchCount")) {
        host.hint(host.text("host_marches_full"));
        return false;
    }
    // A march to the own city is refused without a hint.
    return toIndex != homeIndex();
}

/// So many of them as there are.
Array soldiersFor(LocalHost& host, const MarchSoldiers& wanted) {
    const Dictionary army = host.object("GlobalData")->data.dictionary("armyList").dictionary(wanted.kind);
    // Of 1000 wanted with 300 free, 300 go. With none free the list is empty, which send()
    // refuses. If the army does not know the kind at all, the wanted number goes unchanged.
    const int count = army.empty() ? wanted.count : std::min(wanted.count, army.integer("free"));
    return count > 0 ? Array{Dictionary{{"armyId", wanted.kind}, {"count", count}}} : Array();
}

/// A hunt costs stamina; without enough of it nobody leaves.
bool payForHunt(LocalHost& host, int toIndex) {
    // Any goal but a hunt costs 0 here. When the player cannot pay, tellRefusal() shows why and
    // its true becomes a no.
    return !host.tellRefusal(host.player().spend({.energy = static_cast<double>(staminaFor(toIndex))}));
}

/// Whoever marches against another lord gives up the peace of his own city.
bool isAgainstLord(LocalHost& host, int toIndex) {
    const auto there = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", toIndex);
    const std::string lord = there.dictionary("getPlayerInfo").text("uid");
    return !lord.empty() && lord != host.player().record().text("uid");
}

// The stamina is taken only after the checks that cost nothing, and the peace ends only once the
// march is paid for. Scouts bring no `soldiers` field at all, so they skip the stamina and leave
// the peace alone; an empty list instead means that nobody is free.
void send(LocalHost& host, Dictionary march, int toIndex, std::function<void(Dictionary)> arrived) {
    if (!canLeave(host, toIndex)) return;
    if (march.has("soldiers") && march.array("soldiers").empty()) return host.hint(host.text("host_no_soldiers"));
    if (march.has("soldiers") && host.hasSampleData() && !payForHunt(host, toIndex)) return;
    if (march.has("soldiers") && isAgainstLord(host, toIndex)) HostRef::named("ToolController").call("endPeace");
    // The first entry is enough, since soldiersFor() names at most one kind, and the check above
    // has ruled out an empty list.
    if (march.has("soldiers")) march.set("totalTroops", march.array("soldiers")[0].dictionary()["count"]);
    // Counts on through the whole run, so marches sent in it never share an id: "sent1", "sent2"
    // and so on.
    static int number = 0;
    const std::string uuid = "sent" + std::to_string(++number);
    const int home = homeIndex();
    const double seconds = secondsBetween(home, toIndex, march.number("heroSpeed"));
    for (const auto& [name, value] :
         {std::pair{"uuid", uuid}, {"ownerType", "PlayerSelf"}, {"stateType", "StateMarch"}})
        march.set(name, value);
    // The order matters: first the stamps, then the record under its id, and only then the timer,
    // which reads the end stamp back from the store.
    leave(host, march, home, toIndex, seconds);
    marches(host).set(uuid, march);
    moveSoldiers(host, march, 1);
    atArrival(host, uuid, seconds, std::move(arrived));
    tellHeroes(host, march.text("heroes"), uuid);
    tellDragon(host, march.text("dragon"), true);
}

}  // namespace

void giveAndTell(LocalHost& host, std::string_view text, const Array& award) {
    giveByLetter(host, host.text(text), award);
}

MarchHeroes heroesOfMarch(LocalHost& host) {
    constexpr int kSpeed = 10204, kLoad = 10205;
    Dictionary picked{{"type", 1}};
    host.fireEvent("get_tmpBattleHeros", picked);
    // Asks for one effect of the picked heroes. The listener answers by writing `effectValue` into
    // the same dictionary.
    const auto effect = [&host](int number) {
        Dictionary asked{{"effectId", number}};
        host.fireEvent("get_tmpBattleHerosEffect", asked);
        return asked.number("effectValue");
    };
    return {picked.text("heroList"), effect(kSpeed), effect(kLoad)};
}

// Both the price on the march screen and the payment in payForHunt() come from here, so they
// agree.
int staminaFor(int toIndex) {
    constexpr int kHunt = 5;
    const auto there = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", toIndex);
    return there.integer("cityType") == static_cast<int>(WorldCityType::Barbarian) ? kHunt : 0;
}

double secondsToMarch(int toIndex, const MarchHeroes& heroes) {
    // The same reckoning as in send(), so the time shown beforehand is the time the march takes
    // with these heroes.
    return secondsBetween(homeIndex(), toIndex, heroes.speed);
}

void sendRally(LocalHost& host, int toIndex, int allies) {
    // The empty braces stand for the usual soldiers of `MarchSoldiers`, 1000 of its default kind,
    // cut to those who are free. No heroes are named, so nothing is added to speed or load for
    // them.
    send(host, {{"soldiers", soldiersFor(host, {})}, {"allies", allies}}, toIndex,
         [&host](const Dictionary& there) { gather(host, there); });
}

void sendMarch(LocalHost& host, int toIndex, const MarchSoldiers& soldiers, const MarchHeroes& heroes,
               const std::string& dragon) {
    send(host,
         {{"soldiers", soldiersFor(host, soldiers)},
          {"heroes", heroes.list},
          {"heroSpeed", heroes.speed},
          {"heroLoad", heroes.load},
          {"dragon", dragon}},
         toIndex, [&host](const Dictionary& there) { gather(host, there); });
}

void sendScouts(LocalHost& host, int toIndex) {
    send(host, {{"totalTroops", 1}}, toIndex, [&host](const Dictionary& there) {
        const Dictionary info =
            HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", there["endPointIndex"]);
        // The report is one number: the troops written on the tile plus the guards of that place.
        host.hint(host.text("host_scout_report") + " " +
                  std::to_string(info.dictionary("getLuaData").integer("sn") +
                                 guardsAt(host, there.integer("endPointIndex"))));
        callMarchBack(host, there.text("uuid"));
    });
}

// Turns a march round whether it is still under way or already at its goal. Once it is returning,
// its goal is the city and its state `StateReturn`, so a second call changes nothing.
void callMarchBack(LocalHost& host, const std::string& uuid) {
    const Dictionary march = marches(host).dictionary(uuid);
    const int home = homeIndex(), from = march.integer("endPointIndex");
    if (march.empty()) return;
    // A march that was bound for the city without being on its way back has nowhere to return
    // from, and is settled at once.
    if (from == home && march.text("stateType") != "StateReturn") return comeHome(host, march);
    if (from == home) return;
    // The troops leave the guardian, so its number goes back to 0 before they set out.
    if (Dictionary guardian = ownGuardian(host, from); !guardian.empty()) guardian.set("sn", 0);
    leaveFortress(host, march);
    host.neutralLand().leave(march);
    // Still on its way, it has only as far to go back as it has come.
    const double now = host.worldTime() * 1000, start = march.number("startStamp");
    const bool isThere = march.number("endStamp") <= now;
    // From the tile the whole way is reckoned anew. Otherwise the time passed so far is used, at
    // least one second: called back 20 seconds after leaving, a march needs 20 seconds home.
    const double seconds =
        isThere ? secondsBetween(from, home, march.number("heroSpeed")) : std::max(1.0, (now - start) / 1000);
    // Has to be worked out before leave() overwrites the end stamp.
    const double ahead = isThere ? 0 : march.number("endStamp") - now;
    // For a march of 60 seconds turned after 20, `ahead` is 40 seconds. The new end is 40 and the
    // start is set back to -20, so 40 of 60 seconds count as passed. That puts the march two
    // thirds of the way from the tile to the city, just where it turned.
    leave(host, march, from, home, seconds);
    // It turns round where it is, not at the tile.
    Dictionary(march).set("startStamp", now - ahead);
    Dictionary(march).set("stateType", "StateReturn");
    atArrival(host, uuid, seconds, [&host](const Dictionary& back) { comeHome(host, back); });
}

void holdTile(LocalHost& host, Dictionary march, double seconds, std::function<Array()> yield) {
    march.set("stateType", "StateOccupy");
    march.set("occupyEndTime", (host.worldTime() + seconds) * 1000);
    // The end stamp is left as it is, so a march that was called back early no longer matches it,
    // and `yield` is never asked.
    atArrival(host, march.text("uuid"), seconds, [&host, yield = std::move(yield)](Dictionary there) {
        // Laid on the march itself, because it is paid only when comeHome() runs.
        there.set("award", yield());
        callMarchBack(host, there.text("uuid"));
    });
}

void beginMarches(LocalHost& host) {
    for (const auto& [uuid, march] : marches(host).records()) {
        const double left = march.number("endStamp") / 1000 - host.worldTime();
        // A march without a state is taken up even if its time has passed, and then arrives at
        // once. One with a state and a past end is left alone.
        const bool isUnderWay = left > 0 || !march.has("stateType");
        if (march.has("ownerType") && enumNumber(march["ownerType"]) == PlayerSelf && isUnderWay)
            atArrival(host, std::string(uuid), std::max(0.0, left),
                      [&host](const Dictionary& there) { gather(host, there); });
    }
}

void bringMarchesHome(LocalHost& host) {
    bool isTold = false;
    // Runs over a copy, since comeHome() removes records from the dictionary itself.
    for (const auto& [uuid, march] : marches(host).copy().records()) {
        if (march.has("ownerType") && enumNumber(march["ownerType"]) != PlayerSelf) continue;
        // True from the first march on, so the hint is shown once, and not at all if nobody was
        // out.
        if (!std::exchange(isTold, true)) host.hint(host.text("host_marches_home"));
        // Fortress and neutral land have to let go of the march while its record still exists.
        leaveFortress(host, march);
        host.neutralLand().leave(march);
        comeHome(host, march);
    }
}
