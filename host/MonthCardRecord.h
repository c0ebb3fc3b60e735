// The host's own record of a monthly card or a subscription.
#pragma once

#include "host/HostObject.h"

class MonthCardRecord : public HostRef {
public:
    using HostRef::HostRef;

    /// Paid for, and not yet run out.
    bool getBuy() const { return call<bool>("getBuy"); }
};
