// The player's troops as a whole.
#pragma once

#include "host/HostObject.h"

class ArmyController {
public:
    /// Food that all troops eat in an hour.
    static double getTotalUpKeep() { return host().call<double>("getTotalUpKeep"); }

private:
    static HostRef host() { return HostRef::named("ArmyController"); }
};
