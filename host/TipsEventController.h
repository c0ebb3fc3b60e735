// What the host shows beside the events.
#pragma once

#include "host/HostObject.h"

class TipsEventController {
public:
    /// The page of the neutral land is open.
    static void setNeutralActivityCanOpen(bool isOpen) {
        HostRef::named("TipsEventController").call("setNeutralActivityCanOpen", isOpen);
    }
};
