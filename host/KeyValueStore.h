// What the client remembers on this device, for longer than it runs. The host reads some of it.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class KeyValueStore {
public:
    static int integer(std::string_view key, int fallback = 0) { return get(key).integer(fallback); }
    static double number(std::string_view key, double fallback = 0) { return get(key).number(fallback); }
    static bool boolean(std::string_view key, bool fallback = false) { return get(key).boolean(fallback); }
    static std::string text(std::string_view key, std::string_view fallback = {}) { return get(key).text(fallback); }
    /// Written at once.
    static void set(std::string_view key, const Value& value) {
        put(key, value);
        flush();
    }
    /// For keys that belong together: `flush` writes all that were put, or none.
    static void put(std::string_view key, const Value& value) { host().call("set", key, value); }
    static void flush() { host().call("flush"); }

private:
    static HostRef host() { return HostRef::named("KeyValueStore"); }
    static Value get(std::string_view key) { return host().call("get", key); }
};
