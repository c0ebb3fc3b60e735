// The tutorial.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class GuideController {
public:
    /// Starts a step of its own when the player hasn't seen it.
    static void triggerWhenDue(std::string_view step) {
        if (host().call<bool>("checkSubGuide", step)) host().call("triggerSubGuide", step);
    }

    static bool isInTutorial() { return host().call<bool>("isInTutorial"); }

private:
    static HostRef host() { return HostRef::named("GuideController"); }
};
