// The download of the game's own art.
#pragma once

#include "host/HostObject.h"

class DynamicUpdateController {
public:
    /// The civilization whose art is loaded, counted from 0.
    static int getRaceType() { return host().call<int>("getRaceType"); }
    /// How much of the civilization's art has arrived, in percent; below 0 while nothing is known.
    static double GetProgress() { return host().call<Value>("GetProgress").number(-1); }
    /// Loads the game again, with the art of the player's civilization.
    static void ReloadGame() { host().call("ReloadGame"); }

private:
    static HostRef host() { return HostRef::named("DynamicUpdateController"); }
};
