/*
 * Moves the player's troops and scouts over the map as records in the WorldController's
 * m_marchInfo, kept by uuid. send() stamps and stores a record, a timer runs the deed at the tile,
 * callMarchBack() stamps the way home, and comeHome() pays out the load and removes the record.
 * Stamps are in milliseconds, durations in seconds. A Dictionary acts as a handle, so writing to a
 * march alters the stored one.
 */
#include "local/Marches.h"

#include <algorithm>
#include <cmath>

#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Resources.h"
#include "local/WorldTiles.h"
#include "local/server/CivFortresses.h"
#include "local/server/Deeds.h"
#include "local/server/Player.h"

namespace {

constexpr int kTroops = 1000;

Dictionary marches(LocalHost& host) { return host.object("WorldController")->data.dictionary("m_marchInfo"); }
int homeIndex() { return HostRef::named("WorldController").call<int>("getSelfCityIndex"); }

double secondsBetween(int from, int to) {
    const Vec2 way = WorldTiles::pointOf(to) - WorldTiles::pointOf(from);
    // Two seconds a tile, held within 5 to 90: 3 across and 4 down make 5 tiles and 10 seconds,
    // while 1 tile still takes 5 and 60 tiles take 90.
    return std::clamp(std::hypot(way.x, way.y) * 2.0, 5.0, 90.0);
}

/// Runs once the march has ended this way, unless it was turned round or is gone.
void atArrival(LocalHost& host, const std::string& uuid, double seconds, std::function<void(Dictionary)> action) {
    // The record must be stored and stamped by now, since its endStamp tells this timer which
    // arrival it waits for.
    const double due = marches(host).dictionary(uuid).number("endStamp");
    host.sceneLayer()->getParent()->scheduleOnce([&host, uuid, due, action = std::move(action)] {
        const Dictionary march = marches(host).dictionary(uuid);
        // Turning round writes a new endStamp, so the timer of the old way finds a different one
        // and does nothing.
        if (!march.empty() && march.number("endStamp") == due) action(march);
    }, static_cast<float>(seconds));
}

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
    const std::string player = host.object("GlobalData")->data.dictionary("playerInfo").text("uid");
    const bool isGuardian = info.integer("cityType") == static_cast<int>(WorldCityType::DEFENSOR);
    // Callers take an empty result for a tile that is not the player's guardian, and write "sn"
    // into a full one.
    return isGuardian && info.dictionary("getLuaData").text("uid") == player ? info.dictionary("getLuaData") : Dictionary();
}

void gather(LocalHost& host, Dictionary march) {
    constexpr double kSeconds = 10;
    // Fortresses go first, then own guardians; troops at a guardian stay until they are called
    // back, as no timer is set for them.
    if (arriveAtFortress(host, march)) return;
    if (Dictionary guardian = ownGuardian(host, march["endPointIndex"]); !guardian.empty()) {
        march.set("stateType", "StateOccupy");
        guardian.set("sn", march["totalTroops"]);
        return;
    }
    const Dictionary info = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", march["endPointIndex"]);
    const bool isGathered = info.integer("cityType") == static_cast<int>(WorldCityType::Resource);
    const int type = isGathered ? info.integer("resType") : static_cast<int>(WorldResourceType::Food);
    march.set("stateType", "StateOccupy");
    march.set("loadType", type);
    // A gold field of level 3 gives 30 and a food field 6000; a level of 0 counts as 1.
    march.set("load", (type == WorldResourceType::Gold ? 10 : 2000) * std::max(1, info.integer("level")));
    const std::string uuid = march.text("uuid");
    atArrival(host, uuid, isGathered ? kSeconds : 1, [&host, uuid](const Dictionary&) { callMarchBack(host, uuid); });
}

void comeHome(LocalHost& host, const Dictionary& march) {
    const std::string uuid = march.text("uuid");
    const ResourceKind* kind = resourceKind(march.integer("loadType"));
    // Scouts and marches turned round before they arrived have no load, so only their record goes.
    if (const int load = march.integer("load"); kind && load > 0) {
        host.player().addResource(kind->type, load);
        host.deeds().tell({Did::Gathered, std::to_string(kind->type), static_cast<double>(load)});
        host.hint(host.text("host_march_back") + " " + host.text(kind->name) + " +" + std::to_string(load));
    }
    marches(host).remove(uuid);
}

}  // namespace

namespace {

void send(LocalHost& host, Dictionary march, int toIndex, std::function<void(Dictionary)> arrived) {
    static int number = 0;
    const std::string uuid = "sent" + std::to_string(++number);
    const int home = homeIndex();
    const double seconds = secondsBetween(home, toIndex);
    for (const auto& [name, value] : {std::pair{"uuid", uuid}, {"ownerType", "PlayerSelf"}, {"stateType", "StateMarch"}}) march.set(name, value);
    leave(host, march, home, toIndex, seconds);
    // Stored before the timer is set, as atArrival() reads the endStamp back from the stored
    // record.
    marches(host).set(uuid, march);
    atArrival(host, uuid, seconds, std::move(arrived));
}

}  // namespace

void sendMarch(LocalHost& host, int toIndex, int most) {
    // A limit of 300 sends 300, 5000 sends 1000, and 0 or less sends the full 1000.
    const int troops = most > 0 ? std::min(most, kTroops) : kTroops;
    send(host, {{"totalTroops", troops}, {"soldiers", Array{Dictionary{{"armyId", "107001"}, {"count", troops}}}}}, toIndex,
         [&host](const Dictionary& there) { gather(host, there); });
}

void sendScouts(LocalHost& host, int toIndex) {
    send(host, {{"totalTroops", 1}}, toIndex, [&host](const Dictionary& there) {
        const Dictionary info = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", there["endPointIndex"]);
        host.hint(host.text("host_scout_report") + " " + std::to_string(info.dictionary("getLuaData").integer("sn")));
        callMarchBack(host, there.text("uuid"));
    });
}

void callMarchBack(LocalHost& host, const std::string& uuid) {
    const Dictionary march = marches(host).dictionary(uuid);
    const int home = homeIndex(), from = march.integer("endPointIndex");
    // A march already bound for home is left alone, so a second call does not restart its way.
    if (march.empty() || from == home) return;
    if (Dictionary guardian = ownGuardian(host, from); !guardian.empty()) guardian.set("sn", 0);
    leaveFortress(host, march);
    // Still on its way, it has only as far to go back as it has come.
    const double now = host.worldTime() * 1000, start = march.number("startStamp");
    const bool isThere = march.number("endStamp") <= now;
    // Turned 12 seconds after it left, it is back in 12; once arrived, it needs the time of the
    // whole way.
    const double seconds = isThere ? secondsBetween(from, home) : std::max(1.0, (now - start) / 1000);
    leave(host, march, from, home, seconds);
    // march is const here, so a copy of the handle writes to the same record.
    Dictionary(march).set("stateType", "StateReturn");
    atArrival(host, uuid, seconds, [&host](const Dictionary& back) { comeHome(host, back); });
}
