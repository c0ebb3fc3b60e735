#include "game/utility/LoginKeys.h"

#include "host/GameRestart.h"
#include "host/KeyValueStore.h"

namespace {

bool isWhole(const LoginKeys& keys) {
    const bool hasAccount = !keys.uid.empty() && (!keys.account || !keys.account->uuid.empty());
    return hasAccount && !keys.ip.empty() && keys.port > 0 && !keys.zone.empty();
}

void storeProtected(std::string_view key, const std::string& value) {
    KeyValueStore::set(key, value);
    GameRestart::protect(key, value);
}

}  // namespace

bool storeLoginKeys(const LoginKeys& keys) {
    if (!isWhole(keys)) return false;
    if (keys.account) storeProtected("buildcode", keys.account->buildCode);
    storeProtected("game_uid", keys.uid);
    if (keys.account) storeProtected("account_uuid", keys.account->uuid);
    KeyValueStore::set("account_ip", keys.ip);
    KeyValueStore::set("account_port", keys.port);
    KeyValueStore::set("account_zone", keys.zone);
    return true;
}
