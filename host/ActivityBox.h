// Entries of the main screen that the host draws itself, taps included.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class ActivityBox {
public:
    enum Kind { GiftPacks = 0, LuckyDay = 200 };

    /// Nothing when the host has no such box now.
    static NodePtr create(Kind kind) {
        return HostRef::named("ActivityBox").call<NodePtr>("create", static_cast<int>(kind));
    }
};

/// The panel of the running events.
class ActivityBox_v2 {
public:
    static NodePtr create() { return host().call<NodePtr>("create"); }
    /// What the panel does when it is tapped.
    static void onTouchFunc(Node* panel) { host().call("onTouchFunc", ref(panel)); }

private:
    static HostRef host() { return HostRef::named("ActivityBox_v2"); }
};
