// What the client remembers on this device, for longer than it runs.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class KeyValueStore {
public:
    static int integer(std::string_view key) { return host().call("get", key).integer(); }
    static std::string text(std::string_view key) { return host().call("get", key).text(); }
    /// Written at once.
    static void set(std::string_view key, const Value& value) { host().call("set", key, value); }
    /// What is worth nothing by halves: all is written, or nothing when the client ends at this moment.
    static void setTogether(const Dictionary& values) { host().call("setTogether", values); }

private:
    static HostRef host() { return HostRef::named("KeyValueStore"); }
};
