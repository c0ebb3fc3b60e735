// Running events. What features add for their own events stands with them.
#pragma once

#include "host/HostObject.h"
#include "host/ItemId.h"

/// A running event; its times are in seconds.
class ActivityObj : public HostRef {
public:
    using HostRef::HostRef;

    double startTime() const { return get<double>("startTime"); }
    double endTime() const { return get<double>("endTime"); }
    int centerPoint() const { return get<int>("centerPoint"); }
};

class ActivityController {
public:
    /// Empty when no event of that id is running.
    static ActivityObj getActObj(const ItemId& id) { return host().call<ActivityObj>("getActObj", id.text()); }
    /// The host's part of showing an event's screen.
    static void shouActUIById(const ItemId& id) { host().call("shouActUIById", id); }
    /// Opens the event centre.
    static void openActivityView() { host().call("openActivityView"); }
    static Array getSortedActivityPageIds() { return host().call<Array>("getSortedActivityPageIds"); }
    /// Fetches a boss's data; "MSG_WORLD_BOSS_TIME_GET" is posted with the boss type when it is there.
    static void startGetWorldBossTime(int bossType) { host().call("startGetWorldBossTime", bossType); }

private:
    static HostRef host() { return HostRef::named("ActivityController"); }
};
