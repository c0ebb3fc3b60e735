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
    /// The row of what the lucky day does now, 0 for none; how often it helps, and how often it has helped.
    static int iLuckyId() { return host().get<int>("m_iLuckyId"); }
    static int totalTimes() { return host().get<int>("m_totalTimes"); }
    static int getEffectTimes() { return host().get<int>("m_getEffectTimes"); }

private:
    static HostRef host() { return HostRef::named("CLuckdayController"); }
};
