// `KeyValueStore`: what the client remembers on this device. The login keys last, and only this user can read them; all
// else the local game forgets at its end.
#include <algorithm>
#include <array>

#include "engine/Files.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

bool isLoginKey(std::string_view key) {
    constexpr std::array<std::string_view, 6> kKeys{"game_uid",     "buildcode",    "account_ip",
                                                    "account_port", "account_zone", "account_uuid"};
    return key.starts_with("original_account_") || std::ranges::find(kKeys, key) != kKeys.end();
}

void addKeyValueStore(LocalHost& host) {
    auto store = std::make_shared<LocalObject>("KeyValueStore");
    LocalObject* const own = store.get();
    store->offer("get", [own](const std::string& key) -> Value {
        StoredValues& secrets = StoredValues::secrets();
        return isLoginKey(key) && secrets.has(key) ? Value(secrets.getString(key)) : own->data[key];
    });
    const auto keep = [own](const Dictionary& values) {
        for (const auto& [key, value] : values) {
            if (isLoginKey(key)) StoredValues::secrets().setString(key, value.text());
            else own->data.set(key, value);
        }
        StoredValues::secrets().flush();
    };
    store->offer("set", [keep](const std::string& key, const Value& value) { keep({{key, value}}); });
    store->offer("setTogether", keep);
    host.add(store);
}

const LocalPart part(addKeyValueStore);

}  // namespace
