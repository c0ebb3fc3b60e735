// The player's account at a social network.
#pragma once

#include "host/HostObject.h"

class FBUtiliesInLua {
public:
    static bool fbIsLogin() { return HostRef::named("FBUtiliesInLua").call<bool>("fbIsLogin"); }
};
