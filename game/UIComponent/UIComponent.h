// What the feature layer adds to the host's main screen: the progress bar over the world map.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

/// The progress bar of a server type, shown on the world map alone. A tap on it arrives as a host event.
class HudProgressBar : public Node {
public:
    virtual void onTouched() {}
    void onEnter() override;

protected:
    /// Sizes the bar for the device and puts its layout's `content` into the middle; `main` is what grows.
    void place(const NodePtr& content, Node& main);
    /// Makes room for the marches that the host lists beside it.
    void moveBesideMarches();
    /// Decides anew what the bar shows, and whether it does.
    virtual void refreshSelf() = 0;
    virtual void onSceneChanged() { refreshSelf(); }
};

/// Puts the bar that fits the server type into the host's main screen.
void initInLua(const HostRef& hud);
