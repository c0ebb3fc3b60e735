// The tutorial.
#pragma once

#include <functional>
#include <string_view>

#include "host/HostObject.h"

class GuideController {
public:
    /// Starts a step of its own when the player hasn't seen it.
    static void triggerWhenDue(std::string_view step) {
        if (host().call<bool>("checkSubGuide", step)) host().call("triggerSubGuide", step);
    }
    /// What a tap on the node that the tutorial points at does.
    static void setCallback(std::function<void()> action) { host().call("setCallback", callback(std::move(action))); }

private:
    static HostRef host() { return HostRef::named("GuideController"); }
};
