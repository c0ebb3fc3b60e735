#include "client/StoredPlace.h"

#include <cmath>

#include "engine/Files.h"
#include "game/utility/LoginKeys.h"
#include "host/BuildingType.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/ServerType.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

Dictionary known(const char* what, const std::string& id) {
    return LocalHost::getInstance().object("GameController")->data.dictionary(what).dictionary(id);
}
Dictionary accountOf(const std::string& uid) { return known("accounts", uid); }
Dictionary serverOf(const std::string& zone) { return known("servers", zone); }

/// What belongs to an account in the data of host objects, by object and name, with what a younger account begins with.
Dictionary possessions() { return known("younger", "begins"); }

/// In place of what is there. Whoever holds a record goes on with the same one.
void give(Dictionary data, const std::string& name, const Value& value) {
    if (!value) return data.remove(name);
    if (!value.isDictionary() || !data[name].isDictionary()) return data.set(name, value);
    Dictionary there = data.dictionary(name);
    there.clear();
    for (const auto& [key, part] : value.dictionary()) there.set(key, part);
}

/// Whoever leaves an account finds in it later what he had.
void keepAccount(const PlayerInfo& player) {
    LocalHost::getInstance().server().answerHost();
    Dictionary account = accountOf(player.uid()), listed = account.dictionary("player"), kept;
    for (const auto& [name, value] : listed.copy()) listed.set(name, player.get(name));
    for (const auto& [object, begins] : possessions()) {
        const Dictionary data = LocalHost::getInstance().object(object)->data;
        Dictionary parts;
        for (const auto& [name, begin] : begins.dictionary()) parts.set(name, data[name]);
        kept.set(object, parts.copy());
    }
    account.set("possessions", kept);
}

/// A younger city has less of everything, lower buildings, and none of the soldiers that those don't train yet.
Value shareOf(const Value& value, double share) {
    constexpr double kKindsOfSoldiers = 4;
    if (!value.isDictionary()) return std::floor(value.number() * share);
    Dictionary smaller;
    for (const auto& [name, part] : value.dictionary().copy()) {
        Dictionary thing = part.dictionary();
        if (!part.isDictionary()) {
            smaller.set(name, std::floor(part.number() * share));
            continue;
        }
        if (thing.has("free")) {
            const bool isTrained = thing.number("level") <= std::ceil(kKindsOfSoldiers * share);
            thing.set("free", isTrained ? std::floor(thing.number("free") * share) : 0);
            thing.set("march", 0);
        } else {
            thing.set("level", std::ceil(thing.number("level") * share));
            thing.set("starNum", std::floor(thing.number("starNum") * share));
            // Nobody is at work there yet.
            if (thing.integer("state") == BUILDING_IS_UPGRADED) thing.set("state", BUILDING_IDLE);
        }
        smaller.set(name, thing);
    }
    return smaller;
}

double powerOf(const Dictionary& soldiers) {
    double power = 0;
    for (const auto& [id, kind] : soldiers)
        power += kind.dictionary().number("free") * kind.dictionary().number("power");
    return std::floor(power);
}

/// What the player's first account has.
Dictionary possessionsOfFirst() {
    for (const auto& [uid, value] : LocalHost::getInstance().object("GameController")->data.dictionary("accounts")) {
        if (!value.dictionary().has("share")) return value.dictionary().dictionary("possessions");
    }
    return {};
}

/// The first account has whatever there is; a younger one begins with a share of that.
void takePossessions(const Dictionary& account) {
    const Dictionary kept = account.dictionary("possessions"), first = possessionsOfFirst();
    if (kept.empty() && !account.has("share")) return;
    for (const auto& [object, begins] : possessions().copy()) {
        const Dictionary data = LocalHost::getInstance().object(object)->data;
        for (const auto& [name, begin] : begins.dictionary()) {
            const bool isShared = begin.text() == "share";
            const Value whole = first.empty() ? data[name] : first.dictionary(object)[name];
            give(data, name,
                 !kept.empty() ? kept.dictionary(object)[name]
                 : isShared    ? shareOf(whole, account.number("share"))
                               : begin);
        }
    }
    if (!kept.empty()) return;
    const Dictionary data = LocalHost::getInstance().object("GlobalData")->data;
    Dictionary player = data.dictionary("playerInfo");
    player.set("armyPower", powerOf(data.dictionary("armyList")));
    player.set("fortPower", powerOf(data.dictionary("fortList")));
}

}  // namespace

bool storeAccount(const std::string& uid) {
    Dictionary account = accountOf(uid);
    const Dictionary server = serverOf(account.text("zone"));
    account.set("new", false);
    return storeLoginKeys({.uid = uid,
                           .ip = server.text("ip"),
                           .port = server.integer("port"),
                           .zone = account.text("zone"),
                           .account = LoginKeys::Account{account.text("uuid"), account.text("buildcode")}});
}

Dictionary storedPlace() {
    const PlayerInfo player = GlobalData::playerInfo();
    const std::string uid = KeyValueStore::text("game_uid");
    Dictionary place = serverOf(KeyValueStore::text("account_zone")).copy();
    if (!place["player"].isDictionary()) place.set("player", Dictionary());
    Dictionary arriving = place.dictionary("player");
    if (place.integer("serverType") != SERVER_NORMAL) arriving.set("crossFightSrcServerId", player.homeServerId());
    const Dictionary account = accountOf(uid);
    if (uid == player.uid() || account.empty()) return place;
    // What is his in another land comes home before.
    HostRef::named("WorldController").call("changeLand", "");
    keepAccount(player);
    merge(arriving, account.dictionary("player"));
    takePossessions(account);
    return place;
}

Dictionary placeAtStart() {
    if (!StoredValues::secrets().has("account_zone")) return {};
    if (serverOf(KeyValueStore::text("account_zone")).integer("serverType") != SERVER_NORMAL) {
        storeLoginKeys({.uid = KeyValueStore::text("original_account_game_uid"),
                        .ip = KeyValueStore::text("original_account_ip"),
                        .port = KeyValueStore::integer("original_account_port"),
                        .zone = KeyValueStore::text("original_account_zone")});
    }
    // The local server has forgotten that the account moved there.
    accountOf(KeyValueStore::text("game_uid")).set("zone", KeyValueStore::text("account_zone"));
    return storedPlace();
}
