#include "game/utility/LoginKeys.h"

#include "host/GameRestart.h"
#include "host/KeyValueStore.h"

bool LoginKeys::isWhole() const {
    const bool hasAccount = !uid.empty() && (!account || !account->uuid.empty());
    return hasAccount && !ip.empty() && port.integer() > 0 && !zone.empty();
}

bool storeLoginKeys(const LoginKeys& keys) {
    if (!keys.isWhole()) return false;
    KeyValueStore::set("game_uid", keys.uid);
    if (keys.account) KeyValueStore::set("buildcode", keys.account->buildCode);
    KeyValueStore::set("account_ip", keys.ip);
    KeyValueStore::set("account_port", keys.port);
    KeyValueStore::set("account_zone", keys.zone);
    if (keys.account) KeyValueStore::set("account_uuid", keys.account->uuid);
    if (!GameRestart::getIsUseDES()) return true;
    if (keys.account) GameRestart::protect("buildcode", keys.account->buildCode);
    GameRestart::protect("game_uid", keys.uid);
    if (keys.account) GameRestart::protect("account_uuid", keys.account->uuid);
    return true;
}
