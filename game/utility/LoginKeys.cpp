#include "game/utility/LoginKeys.h"

#include "host/GameRestart.h"
#include "host/KeyValueStore.h"

bool LoginKeys::isWhole() const {
    const bool hasAccount = !uid.empty() && (!account || !account->uuid.empty());
    return hasAccount && !ip.empty() && port.integer() > 0 && !zone.empty();
}

bool storeLoginKeys(const LoginKeys& keys) {
    if (!keys.isWhole()) return false;
    Dictionary values{
        {"game_uid", keys.uid}, {"account_ip", keys.ip}, {"account_port", keys.port}, {"account_zone", keys.zone}};
    if (keys.account) {
        values.set("buildcode", keys.account->buildCode);
        values.set("account_uuid", keys.account->uuid);
    }
    KeyValueStore::setTogether(values);
    for (const char* key : {"buildcode", "game_uid", "account_uuid"}) {
        if (values.has(key)) GameRestart::protect(key, values.text(key));
    }
    return true;
}
