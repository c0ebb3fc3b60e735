// The day's tasks, which earn points toward the daily boxes.
#pragma once

#include "host/HostObject.h"

class DailyActiveController {
public:
    /// Task ids in the order in which they are shown.
    static Array getSortItemArr() { return host().call<Array>("getSortItemArr"); }
    /// A task by its id, with "name", "times", "totalTimes" and "point".
    static HostRef task(const Value& id) { return HostRef(host().get<Dictionary>("m_itemInfo")[id.text()]); }
    static int getActivePoints() { return host().call<int>("getActivePoints"); }
    static int getTotalPoint() { return host().call<int>("getTotalPoint"); }
    /// A box waits for the player.
    static bool canGetReward() { return host().call<bool>("canGetReward"); }

private:
    static HostRef host() { return HostRef::named("DailyActiveController"); }
};
