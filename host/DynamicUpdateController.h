// The download of the game's own art.
#pragma once

#include "host/HostObject.h"

class DynamicUpdateController {
public:
    /// How much of the civilization's art has arrived, in percent; below 0 while nothing is known.
    static double GetProgress() { return host().call<Value>("GetProgress").number(-1); }
    /// Shows a civilization's art, counted from 0: 0 once it has arrived, 1 at once, 2 when there is nothing to wait for.
    static int SetRaceType(int race) { return host().call<int>("SetRaceType", race); }
    /// Loads the game again, with the art of the player's civilization.
    static void ReloadGame() { host().call("ReloadGame"); }

private:
    static HostRef host() { return HostRef::named("DynamicUpdateController"); }
};
