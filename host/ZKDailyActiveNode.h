// The host's animation of one of the day's tasks that is unlocked.
#pragma once

#include <functional>
#include <utility>

#include "engine/Node.h"
#include "host/HostObject.h"

class ZKDailyActiveNode {
public:
    static NodePtr create() { return host().call<NodePtr>("create"); }
    /// Plays it once; `ended` runs at its end.
    static void setSpineState(const NodePtr& node, std::function<void()> ended) {
        host().call("setSpineState", node, "", 0, false, callback(std::move(ended)));
    }

private:
    static HostRef host() { return HostRef::named("ZKDailyActiveNode"); }
};
