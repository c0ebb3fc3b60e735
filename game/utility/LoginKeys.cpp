#include "game/utility/LoginKeys.h"

#include "host/GameRestart.h"
#include "host/KeyValueStore.h"

namespace {

void storeProtected(std::string_view key, const std::string& value) {
    KeyValueStore::set(key, value);
    GameRestart::protect(key, value);
}

}  // namespace

bool LoginKeys::isWhole() const {
    const bool hasAccount = !uid.empty() && (!account || !account->uuid.empty());
    return hasAccount && !ip.empty() && port > 0 && !zone.empty();
}

bool storeLoginKeys(const LoginKeys& keys) {
    if (!keys.isWhole()) return false;
    if (keys.account) storeProtected("buildcode", keys.account->buildCode);
    storeProtected("game_uid", keys.uid);
    if (keys.account) storeProtected("account_uuid", keys.account->uuid);
    KeyValueStore::set("account_ip", keys.ip);
    KeyValueStore::set("account_port", keys.port);
    KeyValueStore::set("account_zone", keys.zone);
    return true;
}
