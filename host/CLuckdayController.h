// Lucky days: hours in which something costs less or gives more.
#pragma once

#include "host/HostObject.h"

class CLuckdayController {
public:
    static bool checkLuckyDayType(int type) { return host().call<bool>("checkLuckyDayType", type); }
    /// What the running lucky day gives, in words.
    static std::string getLuckyDayEffectDialog() { return host().call<std::string>("getLuckyDayEffectDialog"); }
    /// Seconds left of the running lucky day.
    static double getRemainTimes() { return host().call<double>("getRemainTimes"); }

private:
    static HostRef host() { return HostRef::named("CLuckdayController"); }
};
