// A picture larger than its place: one finger moves it, two fingers zoom it. It always covers the whole place.
#pragma once

#include <functional>
#include <map>

#include "engine/Node.h"

class PanZoomView : public Node {
public:
    /// Shows a node of its own size from its middle.
    static std::shared_ptr<PanZoomView> create(Size viewSize, const NodePtr& content);

    /// The smallest zoom is the one at which the content just covers the view.
    float minZoom() const;
    void setMaxZoom(float zoom) { maxZoom_ = zoom; }
    void setZoomEnabled(bool enabled) { zooms_ = enabled; }
    /// Around a point of the window.
    void zoomTo(float zoom, Vec2 around);
    /// Comes in a little nearer, and settles at the smallest zoom.
    void settle(float from, float seconds);

    /// A tap on the window's point. It must begin where `pressed` says yes.
    std::function<void(Vec2)> tapped;
    std::function<bool(Vec2)> pressed;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override { fingers_.erase(touch.id); }
    void onExit() override { fingers_.clear(); }

private:
    void moveTo(Vec2 position);

    Node* content_ = nullptr;
    std::map<int, Vec2> fingers_;
    float maxZoom_ = 0;
    bool zooms_ = true;
    /// The release of one of several fingers is no tap.
    bool mayTap_ = false;
};
