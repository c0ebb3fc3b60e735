// The pet dragons on the game server.
#pragma once

#include <functional>

#include "host/Value.h"

class LocalHost;

/// `hatching` hears of a dragon whose egg the player has just used.
void addDragonServer(LocalHost& host, std::function<void(const Dictionary& dragon)> hatching);
