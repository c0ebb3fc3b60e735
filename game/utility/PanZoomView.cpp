/*
 * Keeps a scaled node over a clipped view while fingers drag, pinch or tap it. Touches are kept by
 * finger id: one finger leads to moveTo, two lead to zoomTo, which ends in moveTo, so both pass
 * through the same limits.
 */
#include "game/utility/PanZoomView.h"

#include <algorithm>
#include <cmath>

#include "engine/Action.h"
#include "host/Value.h"

std::shared_ptr<PanZoomView> PanZoomView::create(Size viewSize, const NodePtr& content) {
    auto view = std::make_shared<PanZoomView>();
    view->setContentSize(viewSize);
    view->setClipping(true);
    view->setTouchEnabled(true);
    content->setAnchorPoint(0.5F, 0.5F);
    content->setPosition(viewSize.width / 2, viewSize.height / 2);
    view->content_ = content.get();
    view->addChild(content);
    content->setScale(view->minZoom());
    // Until setMaxZoom raises this, a pinch cannot enlarge the content.
    view->maxZoom_ = view->minZoom();
    return view;
}

float PanZoomView::minZoom() const {
    const Size view = getContentSize(), whole = content_->getContentSize();
    // The larger ratio wins, so neither side leaves a gap: content of 1280 x 1280 in a view of 640
    // x 960 gives max(0.5, 0.75) = 0.75.
    return std::max(view.width / whole.width, view.height / whole.height);
}

void PanZoomView::moveTo(Vec2 position) {
    const Size view = getContentSize(), half = content_->getContentSize() * (content_->getScale() / 2);
    const auto kept = [](float at, float room, float reach) {
        // The position is the content's middle. With room 640 and reach 800 it may lie from -160
        // to 800; content that is no wider than the room is centred, which also keeps the clamp's
        // bounds in order.
        return reach * 2 <= room ? room / 2 : std::clamp(at, room - reach, reach);
    };
    content_->setPosition(kept(position.x, view.width, half.width), kept(position.y, view.height, half.height));
}

void PanZoomView::zoomTo(float zoom, Vec2 around) {
    if (!zooms_) return;
    // A maximum below the minimum counts as the minimum, as clamp needs ordered bounds.
    const float now = content_->getScale(), next = std::clamp(zoom, minZoom(), std::max(minZoom(), maxZoom_));
    const Vec2 fixed = convertToNodeSpace(around);
    content_->setScale(next);
    // Scaling the way from the fixed point to the middle keeps the picture still under the
    // fingers, unless moveTo has to hold an edge.
    moveTo(fixed + (content_->getPosition() - fixed) * (next / now));
}

void PanZoomView::settle(float from, float seconds) {
    content_->setScale(from);
    content_->runAction(actions::scaleTo(seconds, minZoom()));
}

bool PanZoomView::touchBegan(const Touch& touch) {
    if (!isPointInside(touch.location)) return false;
    // Only a first finger can start a tap; a second one clears the flag.
    mayTap_ = fingers_.empty() && pressed && pressed(touch.location);
    fingers_[touch.id] = touch.location;
    return true;
}

void PanZoomView::touchMoved(const Touch& touch) {
    auto* finger = findIn(fingers_, touch.id);
    if (!finger) return;
    const Vec2 before = *finger;
    *finger = touch.location;
    if (fingers_.size() == 1)
        return moveTo(content_->getPosition() + convertToNodeSpace(touch.location) - convertToNodeSpace(before));
    const auto other =
        std::find_if(fingers_.begin(), fingers_.end(), [&](const auto& each) { return each.first != touch.id; });
    const auto distance = [&](Vec2 from) { return std::hypot(from.x - other->second.x, from.y - other->second.y); };
    // Fingers that were almost on one point would make the quotient below explode.
    if (distance(before) < 1) return;
    zoomTo(content_->getScale() * distance(touch.location) / distance(before), (touch.location + other->second) * 0.5F);
}

void PanZoomView::touchEnded(const Touch& touch) {
    fingers_.erase(touch.id);
    constexpr float kTap = 20;
    if (mayTap_ && touch.isWithin(kTap) && tapped) tapped(touch.location);
}
