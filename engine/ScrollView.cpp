/*
 * Moves a container under a clipped view by drag, glide or animation. Once the finger has gone far
 * enough, touchMoved drags the content while tick samples its speed; touchEnded then leaves that
 * speed to glide, which slows it and draws content back from beyond its ends. One timer, kept in
 * timer_, serves all three, and tick picks the one in force from dragging_ and gliding_. An action
 * sets the container's position directly, so prepare compares it with reported_ and calls
 * didScroll where moveTo otherwise would.
 */
#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Director.h"

namespace {

constexpr float kAnimatedSeconds = 0.15f;
constexpr float kFriction = 3;        // share of the speed that a glide loses in a second, as an exponent
constexpr float kSpring = 15;         // how fast content comes back from beyond its ends
constexpr float kFlungBeyond = 3000;  // the greatest speed with which a glide goes there
constexpr float kBeyondEnd = 0.5f;    // how far content follows the finger there
constexpr float kSlow = 15;           // points a second at which a glide ends
constexpr float kFast = 100;          // a press on content faster than this only stops it
constexpr int kOffsetAction = 0x5c01;

}  // namespace

ScrollView::ScrollView() {
    const NodePtr container = Node::create();
    container_ = container.get();
    addChild(container);
    setClipping(true);
    setTouchEnabled(true);
    setFollowsChildTouches(true);
}

std::shared_ptr<ScrollView> ScrollView::create(Size viewSize) {
    auto view = std::make_shared<ScrollView>();
    view->setViewSize(viewSize);
    return view;
}

void ScrollView::setScrollSize(Size size) { container_->setContentSize(size); }
void ScrollView::setViewSize(Size size) { Node::setContentSize(size); }

Vec2 ScrollView::minContainerOffset() const {
    const Size view = getViewSize(), content = getScrollSize();
    return {view.width - content.width * container_->getScaleX(),
            view.height - content.height * container_->getScaleY()};
}

Vec2 ScrollView::maxContainerOffset() const { return {}; }

Vec2 ScrollView::limited(Vec2 offset) const {
    const Vec2 low = minContainerOffset(), high = maxContainerOffset();
    // The axes clamp in opposite order, which matters for content shorter than the view, where low
    // exceeds high: x ends at high, the left, and y at low, the top. A view 300 high with content
    // of 100 has a low.y of 200, so any y gives 200. std::clamp does not allow low above high.
    return {std::min(std::max(offset.x, low.x), high.x), std::max(std::min(offset.y, high.y), low.y)};
}

void ScrollView::setContentOffset(Vec2 offset, bool animated) {
    if (animated) {
        setContentOffsetInDuration(offset, kAnimatedSeconds);
        return;
    }
    // Has to be read before stopMoving, which clears gliding_.
    const bool sprangBack = gliding_ && getContentOffset() != limited(getContentOffset());
    stopMoving();
    moveTo(bounceable_ ? offset : limited(offset));
    // Content that was laid out anew meanwhile still has to come back from beyond its end.
    if (sprangBack && getContentOffset() != limited(getContentOffset())) {
        gliding_ = true;
        startTicking();
    }
}

void ScrollView::setContentOffsetInDuration(Vec2 offset, float seconds) {
    stopMoving();
    if (!bounceable_) offset = limited(offset);
    if (seconds <= 0) {
        moveTo(offset);
        return;
    }
    const ActionPtr move = actions::moveTo(seconds, offset);
    move->tag = kOffsetAction;
    container_->runAction(move);
    startTicking();
}

void ScrollView::moveTo(Vec2 offset) {
    container_->setPosition(offset);
    // Set before didScroll, so that an offset set from within the callback stays the last one
    // reported.
    reported_ = offset;
    didScroll();
}

// Leaves the timer alone: if nothing new starts, the next tick ends it once the container has no
// running actions.
void ScrollView::stopMoving() {
    container_->stopActionByTag(kOffsetAction);
    gliding_ = false;
    velocity_ = {};
}

void ScrollView::startTicking() {
    unschedule(timer_);
    timer_ = schedule([this](float dt) { tick(dt); });
}

void ScrollView::tick(float dt) {
    if (dragging_) {
        const Vec2 now = getContentOffset();
        // Blends the frame's speed into the last one. From rest, 10 points in 0.02 s are 500 a
        // second, which gives 300, then 420 after an equal frame. While the finger rests, the
        // speed falls to 40 percent with each frame, so a late release hardly glides.
        if (dt > 0) velocity_ = velocity_ * 0.4f + (now - sampled_) * (0.6f / dt);
        sampled_ = now;
        return;
    }
    if (gliding_) {
        glide(dt);
        return;
    }
    prepare();
    if (container_->getNumberOfRunningActions() == 0) unschedule(timer_);
}

/// An animation of the container moves the content too.
void ScrollView::prepare() {
    const Vec2 now = getContentOffset();
    if (now == reported_) return;
    reported_ = now;
    didScroll();
}

void ScrollView::glide(float dt) {
    const Vec2 from = getContentOffset(), end = limited(from);
    Vec2 offset = from + velocity_ * dt;
    const Vec2 rest = limited(offset);
    velocity_ = velocity_ * std::exp(-kFriction * dt);
    const auto settle = [&](float& at, float& speed, float end, bool wasInside) {
        if (at == end) return;
        if (!bounceable_) {
            at = end;
            speed = 0;
            return;
        }
        if (wasInside) at = std::clamp(at, end - kFlungBeyond * dt, end + kFlungBeyond * dt);
        speed = std::clamp(speed, -kFlungBeyond, kFlungBeyond) * std::exp(-2 * kSpring * dt);
        // Shrinks the gap by the same share in the same time, whatever the frame rate. It would
        // never quite close, so the last half point is skipped; the test for the end of the glide
        // needs offset to equal its limit.
        at = end + (at - end) * std::exp(-kSpring * dt);
        if (std::fabs(at - end) < 0.5f) at = end;
    };
    settle(offset.x, velocity_.x, rest.x, from.x == end.x);
    settle(offset.y, velocity_.y, rest.y, from.y == end.y);
    const bool slow = std::hypot(velocity_.x, velocity_.y) < kSlow;
    if (slow && offset == limited(offset)) {
        // Cleared before moveTo, so that a movement started from didScroll keeps its flags and
        // timer.
        gliding_ = false;
        velocity_ = {};
        unschedule(timer_);
    }
    moveTo(offset);
}

bool ScrollView::touchBegan(const Touch& touch) {
    if (!isShown() || !isPointInside(touch.location)) return false;
    // The press that stops a moving list is not meant for what lies under the finger.
    tapPossible_ = !touch.taken && std::hypot(velocity_.x, velocity_.y) < kFast;
    touch_ = touch.id;
    dragging_ = false;
    // Comes after tapPossible_, which needs the speed that this clears.
    if (dragEnabled_) stopMoving();
    return true;
}

void ScrollView::touchMoved(const Touch& touch) {
    if (touch.id != touch_) return;
    const Vec2 way = touch.location - touch.start;
    Vec2 before = touch.previous;
    if (!dragging_) {
        const bool across = std::fabs(way.x) > Touch::tremble() && movesAlong(true);
        const bool along = std::fabs(way.y) > Touch::tremble() && movesAlong(false);
        if (!dragEnabled_ || (!across && !along)) return;
        before = touch.start;  // the content stays under the finger
        dragging_ = true;
        sampled_ = getContentOffset();
        startTicking();
        Director::getInstance().touches().takeOver(touch.id, *this);
        if (!dragging_) return;
    }
    Vec2 delta = convertToNodeSpace(touch.location) - convertToNodeSpace(before);
    if (!movesAlong(true)) delta.x = 0;
    if (!movesAlong(false)) delta.y = 0;
    const Vec2 from = getContentOffset();
    Vec2 to = from + delta;
    const Vec2 end = limited(to);
    if (!bounceable_) {
        to = end;
    } else {
        // Halves the whole step, also its part within the ends: from -4 a step of 10 would reach
        // 6, beyond 0, so the content goes to 1.
        if (to.x != end.x) to.x = from.x + delta.x * kBeyondEnd;
        if (to.y != end.y) to.y = from.y + delta.y * kBeyondEnd;
    }
    moveTo(to);
}

void ScrollView::touchEnded(const Touch& touch) {
    if (touch.id != touch_) return;
    touch_ = -1;
    // Keeps the view alive until the end, since tapped may run code that drops it.
    const auto held = ref(this);
    if (dragging_) {
        dragging_ = false;
        gliding_ = true;
        startTicking();
        return;
    }
    // A press can halt content on its way back from beyond an end. Without a drag it still needs
    // this glide, which starts at no speed, to return.
    if (getContentOffset() != limited(getContentOffset()) && dragEnabled_) {
        gliding_ = true;
        startTicking();
    }
    if (tapPossible_ && !touch.dragged) tapped(touch.location);
}

/// Nobody lets go of a list that has left the scene: it comes back at rest.
void ScrollView::onExit() {
    touch_ = -1;
    if (!std::exchange(dragging_, false) && !gliding_) return;
    gliding_ = false;
    velocity_ = {};
    unschedule(timer_);
    // Goes past moveTo, so didScroll is not called here; prepare finds the difference from
    // reported_ later and tells it.
    container_->setPosition(limited(getContentOffset()));
}

void ScrollView::touchCancelled(const Touch& touch) {
    tapPossible_ = false;
    touchEnded(touch);
}
