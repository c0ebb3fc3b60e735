// The tutorial.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/HostObject.h"

class GuideController {
public:
    /// Starts a step of its own when the player hasn't seen it.
    static void triggerWhenDue(std::string_view step) {
        if (host().call<bool>("checkSubGuide", step)) host().call("triggerSubGuide", step);
    }
    /// The step that the tutorial is at; empty when none runs.
    static std::string getCurGuideID() { return host().call<std::string>("getCurGuideID"); }
    /// Starts a step; the empty text ends the tutorial's pointing.
    static void setGuide(std::string_view step) { host().call("setGuide", step); }
    /// Takes the tutorial's pointing away; `setGuide` brings it back.
    static void removeGuidView() { host().call("removeGuidView"); }
    /// What a tap on the node that the tutorial points at does, in place of the node itself.
    static void setCallback(const std::function<void()>& tapped) { host().call("setCallback", callback(tapped)); }

    static bool isInTutorial() { return host().call<bool>("isInTutorial"); }

private:
    static HostRef host() { return HostRef::named("GuideController"); }
};
