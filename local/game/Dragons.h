// The pet dragons on the game server.
#pragma once

#include <functional>

#include "host/Value.h"

class LocalHost;

/// `hatching` hears of a dragon whose egg the player has just got to hatch, `learning` of the skills that he found in a scroll.
void addDragonServer(LocalHost& host, std::function<void(const Dictionary& dragon)> hatching,
                     std::function<void(const Dictionary& skills)> learning);
