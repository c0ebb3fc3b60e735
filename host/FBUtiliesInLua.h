// The player's account at a social network.
#pragma once

#include "host/HostObject.h"

class FBUtiliesInLua {
public:
    static bool fbIsLogin() { return host().call<bool>("fbIsLogin"); }
    /// The chest of a quest stage was looked into, or emptied.
    static void addEvent_questStageRd_pop() { host().call("addEvent_questStageRd_pop"); }
    static void addEvent_questStageRd_click() { host().call("addEvent_questStageRd_click"); }

private:
    static HostRef host() { return HostRef::named("FBUtiliesInLua"); }
};
