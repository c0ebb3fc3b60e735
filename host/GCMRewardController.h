// Rewards that reach the player by a push.
#pragma once

#include "host/HostObject.h"

class GCMRewardController {
public:
    static void retReward2(const Value& rewards, bool flag) {
        HostRef::named("GCMRewardController").call("retReward2", rewards, flag);
    }
};
