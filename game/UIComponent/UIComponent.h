// What the feature layer adds to the host's main screen: the progress bar over the world map.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

/// The progress bar of a server type; a tap on it arrives as a host event.
class HudProgressBar : public Node {
public:
    virtual void onTouched() = 0;
};

/// Puts the bar that fits the server type into the host's main screen.
void initInLua(const HostRef& hud);
