/*
 * Checks a set of login keys and writes it to the device's store in one go. An incomplete set is
 * refused before the first write, so the earlier keys remain.
 */
#include "game/utility/LoginKeys.h"

#include "host/GameRestart.h"
#include "host/KeyValueStore.h"

bool LoginKeys::isWhole() const {
    // A missing account is fine, but one that is given needs its uuid. An empty buildCode passes.
    const bool hasAccount = !uid.empty() && (!account || !account->uuid.empty());
    return hasAccount && !ip.empty() && port.integer() > 0 && !zone.empty();
}

bool storeLoginKeys(const LoginKeys& keys) {
    if (!keys.isWhole()) return false;
    KeyValueStore::put("game_uid", keys.uid);
    // Without an account the stored buildcode and account_uuid are left alone, so the player keeps
    // them on the new server.
    if (keys.account) KeyValueStore::put("buildcode", keys.account->buildCode);
    KeyValueStore::put("account_ip", keys.ip);
    KeyValueStore::put("account_port", keys.port);
    KeyValueStore::put("account_zone", keys.zone);
    if (keys.account) KeyValueStore::put("account_uuid", keys.account->uuid);
    // With this setting on, the uid and the account's two keys also go through protect; address,
    // port and zone don't.
    if (GameRestart::getIsUseDES()) {
        if (keys.account) GameRestart::protect("buildcode", keys.account->buildCode);
        GameRestart::protect("game_uid", keys.uid);
        if (keys.account) GameRestart::protect("account_uuid", keys.account->uuid);
    }
    // Together: whoever is cut off here comes back to one account or the other.
    KeyValueStore::flush();
    return true;
}
