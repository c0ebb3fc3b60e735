// The harbour's timed reward, and rewards that fly to where they are kept.
#pragma once

#include <string>

#include "host/HostObject.h"

class PortActController {
public:
    /// Plays the fly-in of an array of rewards.
    static void flyReward(const Value& rewards, bool flag) { host().call("flyReward", rewards, flag); }
    /// The timed reward; empty when there is none.
    static std::string getRewardInfo() { return host().call<std::string>("getRewardInfo"); }
    /// When the timed reward may be taken, in seconds.
    static double getRemainTimes() { return host().call<double>("getRemainTimes"); }

private:
    static HostRef host() { return HostRef::named("PortActController"); }
};
