// Rewards that reach the player by a push.
#pragma once

#include "host/HostObject.h"

class GCMRewardController {
public:
    /// Takes rewards in: a list of them, or the new counts of items under "goods".
    static void retReward(const Value& rewards) { HostRef::named("GCMRewardController").call("retReward", rewards); }
    /// Shows items that fly into the bag.
    static void flyToolReward(const Value& items) {
        HostRef::named("GCMRewardController").call("flyToolReward", items);
    }
    static void retReward2(const Value& rewards) { HostRef::named("GCMRewardController").call("retReward2", rewards); }
    /// The same, and shows the player what came when he is not told otherwise.
    static void retReward2(const Value& rewards, bool isShown) {
        HostRef::named("GCMRewardController").call("retReward2", rewards, isShown);
    }
};
