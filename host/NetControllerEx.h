// The lines over which the host reaches the game's servers.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class NetControllerEx {
public:
    static bool has_conn(std::string_view line) {
        return HostRef::named("NetControllerEx").call<bool>("has_conn", line);
    }
};
