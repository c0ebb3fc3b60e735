/*
 * Translates between the login keys in the key-value store and the records that the GameController
 * object holds: "accounts" by uid and "servers" by zone. storeAccount writes the keys of one
 * account, and storedPlace reads the current keys back as a server's dictionary. placeAtStart
 * first replaces keys whose zone is not a SERVER_NORMAL one, and then answers what storedPlace
 * makes of the result.
 */
#include "client/StoredPlace.h"

#include "engine/Files.h"
#include "game/utility/LoginKeys.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/ServerType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

Dictionary known(const char* what, const std::string& id) {
    return LocalHost::getInstance().object("GameController")->data.dictionary(what).dictionary(id);
}
Dictionary accountOf(const std::string& uid) { return known("accounts", uid); }
Dictionary serverOf(const std::string& zone) { return known("servers", zone); }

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

std::string storedAccount() {
    const std::string uid = KeyValueStore::text("game_uid");
    return accountOf(uid).empty() ? LocalHost::getInstance().account() : uid;
}

Dictionary storedPlace() {
    // A copy, so that adding "player" for the caller leaves the game's own server record as it is.
    Dictionary place = serverOf(KeyValueStore::text("account_zone")).copy();
    if (!place["player"].isDictionary()) place.set("player", Dictionary());
    if (place.integer("serverType") != SERVER_NORMAL)
        place.dictionary("player").set("crossFightSrcServerId", GlobalData::playerInfo().homeServerId());
    return place;
}

Dictionary placeAtStart() {
    if (!StoredValues::secrets().has("account_zone")) return {};
    const auto leadsAway = [](const char* zone) {
        return serverOf(KeyValueStore::text(zone)).integer("serverType") != SERVER_NORMAL;
    };
    // Whoever came from another battlefield has no way home among the keys.
    if (leadsAway("account_zone") && leadsAway("original_account_zone")) {
        // Neither zone is a normal one, so the keys are made anew from the account's record, which
        // names its own zone.
        storeAccount(storedAccount());
    } else if (leadsAway("account_zone")) {
        // Here the original keys are still good: they become the current ones.
        storeLoginKeys({.uid = KeyValueStore::text("original_account_game_uid"),
                        .ip = KeyValueStore::text("original_account_ip"),
                        .port = KeyValueStore::integer("original_account_port"),
                        .zone = KeyValueStore::text("original_account_zone")});
    }
    // The local server has forgotten that the account moved there.
    accountOf(KeyValueStore::text("game_uid")).set("zone", KeyValueStore::text("account_zone"));
    // Read last, because either branch above may have replaced "account_zone".
    return storedPlace();
}
