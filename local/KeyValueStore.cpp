// `KeyValueStore`: what the client remembers on this device. Only this user can read login keys and other secrets.
#include <algorithm>
#include <array>

#include "engine/Files.h"
#include "host/Secrets.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

bool isSecret(std::string_view key) {
    constexpr std::array<std::string_view, 4> kLoginKeys{"game_uid", "account_ip", "account_port", "account_zone"};
    return key.starts_with("original_account_") || std::ranges::find(kLoginKeys, key) != kLoginKeys.end() ||
           secrets::isNamedBy(key);
}

StoredValues& storeOf(std::string_view key) { return isSecret(key) ? StoredValues::secrets() : StoredValues::shared(); }

class Store : public LocalObject {
public:
    Store() : LocalObject("KeyValueStore") {
        // On a device that never played, the first account's keys are there.
        offer("get", [this](const std::string& key) {
            return storeOf(key).has(key) ? Value(storeOf(key).getString(key)) : data[key];
        });
        offer("set", &keep);
        offer("flush", &flush);
    }

    void tell(std::string_view key, const Value& value) override {
        keep(std::string(key), value);
        flush();
    }

private:
    static void keep(const std::string& key, const Value& value) {
        storeOf(key).setString(key,
                               value.kind() == Value::Kind::Boolean ? (value.boolean() ? "1" : "0") : value.text());
    }
    static void flush() {
        StoredValues::secrets().flush();
        StoredValues::shared().flush();
    }
};

void addKeyValueStore(LocalHost& host) { host.add(std::make_shared<Store>()); }

const LocalPart part(addKeyValueStore);

}  // namespace
