// The download of the game's own art.
#pragma once

#include "host/HostObject.h"

class DynamicUpdateController {
public:
    /// The civilization whose art is loaded, counted from 0.
    static int getRaceType() { return host().call<int>("getRaceType"); }
    /// Loads the game again, with the art of the player's civilization.
    static void ReloadGame() { host().call("ReloadGame"); }

private:
    static HostRef host() { return HostRef::named("DynamicUpdateController"); }
};
