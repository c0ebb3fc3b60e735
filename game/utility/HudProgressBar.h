// The progress bar over the world map: one for each type of server.
#pragma once

#include "engine/Node.h"

/// The progress bar of a server type, shown on the world map alone. A tap on it arrives as a host event.
class HudProgressBar : public Node {
public:
    virtual void onTouched() {}
    void onEnter() override;

protected:
    /// Sizes the bar for the device and puts its layout's `content` into the middle; `main` is what grows on tablets, and
    /// has the scale `onPhone` elsewhere.
    void place(const NodePtr& content, Node& main, float onPhone = 0.7f);
    /// Makes room for the marches that the host lists beside it.
    void moveBesideMarches();
    /// Decides anew what the bar shows, and whether it does.
    virtual void refreshSelf() = 0;
    virtual void onSceneChanged() { refreshSelf(); }
};
