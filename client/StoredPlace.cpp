#include "client/StoredPlace.h"

#include <array>
#include <cmath>
#include <set>

#include "engine/Files.h"
#include "game/utility/LoginKeys.h"
#include "host/BuildingType.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/QueueType.h"
#include "host/ServerType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Marches.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"
#include "local/server/Queues.h"

namespace {

Dictionary known(const char* what, const std::string& id) {
    return LocalHost::getInstance().object("GameController")->data.dictionary(what).dictionary(id);
}
Dictionary accountOf(const std::string& uid) { return known("accounts", uid); }
Dictionary serverOf(const std::string& zone) { return known("servers", zone); }

/// What belongs to an account beside the player's record: resources, buildings, items, troops and traps.
std::array<Dictionary, 6> possessions() {
    LocalHost& host = LocalHost::getInstance();
    const Dictionary data = host.object("GlobalData")->data;
    return {data.dictionary("resourceInfo"),
            data.dictionary("imperialInfo"),
            host.object("ToolController")->data.dictionary("counts"),
            data.dictionary("armyList"),
            data.dictionary("fortList"),
            data.dictionary("treatList")};
}

/// What lasts for a time, such as a shield.
constexpr std::array kStatuses{"m_statusItems", "m_durationItems"};

const std::set<int> kWorks{TYPE_BUILDING, TYPE_MATE, TYPE_HOSPITAL, TYPE_NEWARMY, TYPE_NEWARMY_CURE};

/// Whoever leaves an account finds in it later what he had.
void keepAccount(const PlayerInfo& player) {
    bringMarchesHome(LocalHost::getInstance());
    LocalHost::getInstance().server().answerHost();
    Dictionary account = accountOf(player.uid()), kept = account.dictionary("player");
    for (const auto& [name, value] : kept.copy()) kept.set(name, player.get(name));
    // The record of his alliance is written over when somebody else joins one.
    const Dictionary record = LocalHost::getInstance().player().record();
    kept.set("allianceId", record["allianceId"]);
    kept.set("allianceInfo", record.dictionary("allianceInfo").copy());
    Array things;
    for (const Dictionary& each : possessions()) things.add(each.copy());
    account.set("possessions", things);
    for (const char* status : kStatuses)
        account.set(status, LocalHost::getInstance().object("ToolController")->data[status]);
    account.set("works", LocalHost::getInstance().queues().layAside(kWorks));
}

void shrinkBuilding(Dictionary building, double share) {
    building.set("level", std::ceil(building.number("level") * share));
    // Nobody is at work there yet.
    if (building.integer("state") == BUILDING_IS_UPGRADED) building.set("state", BUILDING_IDLE);
}

void shrinkTroops(Dictionary troops, double share) {
    for (const char* count : {"free", "dead"}) {
        if (troops.has(count)) troops.set(count, std::floor(troops.number(count) * share));
    }
}

/// A younger city: less of everything, fewer soldiers, and lower buildings.
void shrink(Dictionary things, double share) {
    for (const auto& [name, value] : things.copy()) {
        if (!value.isDictionary()) things.set(name, std::floor(value.number() * share));
        else if (value.dictionary().has("armyId")) shrinkTroops(things.dictionary(name), share);
        else shrinkBuilding(things.dictionary(name), share);
    }
}

/// An account that is entered for the first time has a share of what the first one had.
void takePossessions(const Dictionary& account) {
    const Array kept = account.array("possessions");
    std::size_t i = 0;
    for (Dictionary things : possessions()) {
        if (kept.empty()) {
            shrink(things, account.number("share", 1));
            continue;
        }
        for (const auto& [name, value] : things.copy()) things.remove(name);
        merge(things, kept[i++].dictionary());
    }
    for (const char* status : kStatuses)
        LocalHost::getInstance().object("ToolController")->data.set(status, account.dictionary(status));
    LocalHost::getInstance().queues().takeUp(account.array("works"));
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
