// An area of a screen through which the player moves the city, or the world, behind it.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class ImperialTouchHandler {
public:
    static NodePtr create() { return host().call<NodePtr>("create"); }
    /// What lies behind it: 0 the city, 1 the world.
    static void setASCENE(Node* handler, int scene) { host().call("setASCENE", ref(handler), scene); }

private:
    static HostRef host() { return HostRef::named("ImperialTouchHandler"); }
};
