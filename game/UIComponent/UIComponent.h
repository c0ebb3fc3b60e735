// What the feature layer adds to the host's main screen: the progress bar over the world map.
#pragma once

#include "host/HostObject.h"

/// Puts the bar that fits the server type into the host's main screen.
void initInLua(const HostRef& hud);
