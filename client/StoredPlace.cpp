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

/// Whoever leaves an account finds in it later what he had.
void keepAccount(const PlayerInfo& player) {
    Dictionary kept = accountOf(player.uid()).dictionary("player");
    for (const auto& [name, value] : kept.copy()) kept.set(name, player.get(name));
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
    if (uid == player.uid()) return place;
    keepAccount(player);
    merge(arriving, accountOf(uid).dictionary("player"));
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
    return storedPlace();
}
