/*
 * Turns touches into control events and a visible state. The touch methods admit one finger at a
 * time and pass its moves on to the onTouch methods, which track whether it is inside, set the
 * highlight and send the events. Each real change of state calls stateChanged(), where derived
 * controls update their looks.
 */
#include "engine/Control.h"

Control::Control() {
    setAnchorPoint(0.5f, 0.5f);
    setTouchEnabled(true);
}

void Control::addHandler(int events, Handler handler, std::string_view name) {
    if (handler) handlers_.push_back({events, std::move(handler), std::string(name)});
}

std::string_view Control::getHandlerName() const {
    for (const Entry& entry : handlers_) {
        if (!entry.name.empty()) return entry.name;
    }
    return {};
}

void Control::send(int event) {
    // Handlers may drop the last other reference to this control or add handlers to it, so it is
    // held and the wanted functions are copied before the first one runs.
    const auto held = ref(this);
    std::vector<Handler> wanted;
    for (const Entry& entry : handlers_) {
        if (entry.events & event) wanted.push_back(entry.function);
    }
    for (const Handler& handler : wanted) handler(this, event);
}

void Control::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (!enabled && highlighted_) setHighlighted(false);
    stateChanged();
}

void Control::setSelected(bool selected) {
    if (selected_ == selected) return;
    selected_ = selected;
    stateChanged();
}

void Control::setHighlighted(bool highlighted) {
    if (highlighted_ == highlighted) return;
    highlighted_ = highlighted;
    stateChanged();
}

ControlState Control::getState() const {
    // The order decides when several apply: disabled hides a highlight, and a highlight hides the
    // selection.
    if (!isEnabled()) return ControlState::Disabled;
    if (highlighted_) return ControlState::Highlighted;
    return selected_ ? ControlState::Selected : ControlState::Normal;
}

// A second finger on a pressed control is taken, and does nothing.
bool Control::touchBegan(const Touch& touch) {
    if (finger_) return isPointInside(touch.location);
    // A handler that hears of the press may close the screen.
    finger_ = touch.id;
    const bool isTaken = onTouchBegan(touch.location.x, touch.location.y);
    if (!isTaken) finger_.reset();
    return isTaken;
}

void Control::touchMoved(const Touch& touch) {
    if (finger_ == touch.id) onTouchMoved(touch.location.x, touch.location.y);
}

void Control::touchEnded(const Touch& touch) {
    if (finger_ != touch.id) return;
    // Freed before the handlers hear of the release, so the control can already take a new press.
    finger_.reset();
    Node::touchEnded(touch);
}

void Control::touchCancelled(const Touch& touch) {
    if (finger_ != touch.id) return;
    finger_.reset();
    onTouchCancelled(touch.location.x, touch.location.y);
}

bool Control::onTouchBegan(float x, float y) {
    if (!isEnabled() || !isShown() || !isPointInside({x, y})) return false;
    inside_ = true;
    setHighlighted(true);
    send(kTouchDown);
    return true;
}

void Control::onTouchMoved(float x, float y) {
    const bool inside = isPointInside({x, y});
    // Enter and exit are sent only on crossing the edge, and the matching inside or outside event
    // follows on every move. Dragging out sends kTouchDragExit, then kTouchDragOutside.
    if (inside != inside_) {
        inside_ = inside;
        setHighlighted(inside && isEnabled());
        send(inside ? kTouchDragEnter : kTouchDragExit);
    }
    send(inside ? kTouchDragInside : kTouchDragOutside);
}

void Control::onTouchEnded(float x, float y) {
    // Asked before the look changes: a pressed button may be drawn larger than it is.
    const bool inside = isPointInside({x, y});
    inside_ = false;
    setHighlighted(false);
    // A control disabled during the press loses its highlight but reports no release.
    if (!isEnabled()) return;
    send(inside ? kTouchUpInside : kTouchUpOutside);
}

void Control::onTouchCancelled(float, float) {
    inside_ = false;
    setHighlighted(false);
    send(kTouchCancel);
}

// Leaving the scene forgets the press without sending kTouchCancel.
void Control::onExit() {
    finger_.reset();
    inside_ = false;
    setHighlighted(false);
}
