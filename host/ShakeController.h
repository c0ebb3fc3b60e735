// Tells when the player shakes the device.
#pragma once

#include "host/HostObject.h"
#include "host/Notification.h"

/// The device was shaken while somebody wanted to know.
constexpr Notification MSG_ON_SHAKE{"msg_on_shake"};

class ShakeController {
public:
    static void addAccelerometer() { host().call("addAccelerometer"); }
    static void removeAccelerometer() { host().call("removeAccelerometer"); }
    /// The alliances that a shake offers.
    static Array alliances() { return host().get<Array>("m_shakeAllianceVec"); }
    static void setAlliances(const Array& alliances) { host().set("m_shakeAllianceVec", alliances); }

private:
    static HostRef host() { return HostRef::named("ShakeController"); }
};
