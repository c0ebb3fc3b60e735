/*
 * Changes nodes over time: simple actions move, scale, turn, tint or call something, and others
 * run them in a row, together or repeatedly. start() comes before the first step(); each step()
 * then gets the seconds that have passed and answers a negative number while the action runs, or
 * the seconds it didn't need once it is done. Sequence and Repeat pass that rest on, so no time is
 * lost between frames. Progress is kept in the action itself, so one object can't serve two nodes
 * at once.
 */
#include "engine/Action.h"

#include <algorithm>
#include <cmath>

#include "engine/Easing.h"
#include "engine/Node.h"

namespace {

// Can't be mistaken for a rest of time, which is 0 or more; callers test for less than 0.
constexpr float kRunning = -1;

/// A change that takes time: `apply` gets the share done, bent by the curve.
class Interval : public Action {
public:
    explicit Interval(float seconds) : seconds_(std::max(seconds, 0.0f)) {}

    void start(Node& target) final {
        elapsed_ = 0;
        begin(target);
    }

    float step(Node& target, float dt) final {
        elapsed_ += dt;
        // An action without duration is done at its first step; the test also avoids dividing by
        // 0.
        const float share = seconds_ <= 0 ? 1 : std::min(elapsed_ / seconds_, 1.0f);
        // The curve is left out at the end, so the target is met exactly even if the curve gives
        // only nearly 1 there.
        apply(target, curve && share < 1 ? curve(share) : share);
        // With 0.5 seconds to run, 0.4 elapsed and a dt of 0.25, the action ends and 0.15 is left
        // for whatever follows.
        return elapsed_ >= seconds_ ? elapsed_ - seconds_ : kRunning;
    }

    // Empty for an even pace. Its result may leave the range from 0 to 1, as that of easeBackIn()
    // does.
    std::function<float(float)> curve;

protected:
    // Reads where the node stands at each start, not when the action is made: earlier steps of a
    // sequence may have changed it by then.
    virtual void begin(Node&) {}
    virtual void apply(Node& target, float share) = 0;

private:
    float seconds_;
    float elapsed_ = 0;
};

class Delay : public Interval {
public:
    using Interval::Interval;

protected:
    void apply(Node&, float) override {}
};

class MoveTo : public Interval {
public:
    MoveTo(float seconds, Vec2 to) : Interval(seconds), to_(to) {}

protected:
    void begin(Node& target) override { from_ = target.getPosition(); }
    void apply(Node& target, float share) override {
        // At the end the goal itself is set, as the sum could miss it by a rounding error.
        target.setPosition(share == 1 ? to_ : from_ + (to_ - from_) * share);
    }

private:
    Vec2 from_, to_;
};

/// Adds its part to wherever the node is, so that several can run at once.
class MoveBy : public Interval {
public:
    MoveBy(float seconds, Vec2 delta) : Interval(seconds), delta_(delta) {}

protected:
    void begin(Node&) override { done_ = {}; }
    void apply(Node& target, float share) override {
        // For a delta of 100, shares of 0.25 and then 0.6 add 25 and then 35. begin() clears
        // done_, so a repetition covers the whole way again.
        const Vec2 due = delta_ * share;
        target.setPosition(target.getPosition() + (due - done_));
        done_ = due;
    }

private:
    Vec2 delta_, done_;
};

class ScaleTo : public Interval {
public:
    ScaleTo(float seconds, Vec2 to) : Interval(seconds), to_(to) {}

protected:
    void begin(Node& target) override { from_ = {target.getScaleX(), target.getScaleY()}; }
    void apply(Node& target, float share) override {
        const Vec2 now = from_ + (to_ - from_) * share;
        target.setScale(now.x, now.y);
    }

private:
    Vec2 from_, to_;
};

class Rotate : public Interval {
public:
    Rotate(float seconds, float degrees, bool relative) : Interval(seconds), degrees_(degrees), relative_(relative) {}

protected:
    void begin(Node& target) override {
        from_ = target.getRotation();
        // An absolute turn takes the short way, between -180 and 180 degrees: from 350 to 10 it
        // turns by 20 and ends at 370. A relative turn keeps its full size, so 720 is two rounds.
        turn_ = relative_ ? degrees_ : std::remainder(degrees_ - from_, 360.0f);
    }
    void apply(Node& target, float share) override { target.setRotation(from_ + turn_ * share); }

private:
    float degrees_, from_ = 0, turn_ = 0;
    bool relative_;
};

// Clamped because a curve may overshoot: from 0 to 255 a share of -0.1 gives about -26, which
// would wrap around in a byte.
std::uint8_t between(std::uint8_t from, std::uint8_t to, float share) {
    return static_cast<std::uint8_t>(
        std::clamp(std::lround(static_cast<float>(from) + static_cast<float>(to - from) * share), 0L, 255L));
}

class FadeTo : public Interval {
public:
    FadeTo(float seconds, std::uint8_t to) : Interval(seconds), to_(to) {}

protected:
    void begin(Node& target) override { from_ = target.getOpacity(); }
    void apply(Node& target, float share) override { target.setOpacity(between(from_, to_, share)); }

private:
    std::uint8_t from_ = 255, to_;
};

class TintTo : public Interval {
public:
    TintTo(float seconds, Color3 to) : Interval(seconds), to_(to) {}

protected:
    void begin(Node& target) override { from_ = target.getColor(); }
    void apply(Node& target, float share) override {
        target.setColor(
            {between(from_.r, to_.r, share), between(from_.g, to_.g, share), between(from_.b, to_.b, share)});
    }

private:
    Color3 from_, to_;
};

class Instant : public Action {
public:
    explicit Instant(std::function<void(Node&)> function) : function_(std::move(function)) {}

    void start(Node&) override {}
    // Takes no time and hands back all of dt, so a sequence goes on to its next step within the
    // same frame.
    float step(Node& target, float dt) override {
        if (function_) function_(target);
        return dt;
    }

private:
    std::function<void(Node&)> function_;
};

class Sequence : public Action {
public:
    explicit Sequence(std::vector<ActionPtr> steps) : steps_(std::move(steps)) {}

    void start(Node& target) override {
        next_ = 0;
        if (!steps_.empty()) steps_[0]->start(target);
    }

    float step(Node& target, float dt) override {
        // Several steps can end in one frame: with a dt of 0.25, a delay of 0.1 leaves 0.15 for
        // the step after it. An empty sequence hands dt back whole.
        while (next_ < steps_.size()) {
            const float left = steps_[next_]->step(target, dt);
            // A step can stop the whole sequence from within, for instance through a call; then no
            // further step may start.
            if (left < 0 || stopped) return kRunning;
            dt = left;
            if (++next_ < steps_.size()) steps_[next_]->start(target);
        }
        return dt;
    }

private:
    std::vector<ActionPtr> steps_;
    std::size_t next_ = 0;
};

class Spawn : public Action {
public:
    explicit Spawn(std::vector<ActionPtr> together) : together_(std::move(together)) {}

    void start(Node& target) override {
        done_.assign(together_.size(), false);
        for (const ActionPtr& action : together_) action->start(target);
    }

    // Done when the slowest is done, so the smallest rest counts: rests of 0.05 and 0.15 give
    // 0.05. Actions that ended in an earlier frame are skipped, as stepping them again would apply
    // them twice.
    float step(Node& target, float dt) override {
        float least = dt;
        bool running = false;
        for (std::size_t i = 0; i < together_.size(); ++i) {
            if (done_[i]) continue;
            const float left = together_[i]->step(target, dt);
            if (stopped) return kRunning;
            if (left < 0) {
                running = true;
            } else {
                done_[i] = true;
                least = std::min(least, left);
            }
        }
        return running ? kRunning : least;
    }

private:
    std::vector<ActionPtr> together_;
    std::vector<bool> done_;
};

class Repeat : public Action {
public:
    // Below 0, so that the countdown in step(), which only lowers numbers above 0, never touches
    // it.
    static constexpr int kForever = -1;

    Repeat(ActionPtr inner, int times) : inner_(std::move(inner)), times_(times) {}

    void start(Node& target) override {
        left_ = times_;
        if (left_ != 0) inner_->start(target);
    }

    float step(Node& target, float dt) override {
        // The rest of a round flows into the next: with an inner action of 0.1 seconds and a dt of
        // 0.25, two rounds end and the third begins with 0.05. With no rounds left, or none asked
        // for, dt goes back unused.
        while (left_ != 0) {
            const float left = inner_->step(target, dt);
            if (left < 0 || stopped) return kRunning;
            if (left_ > 0) --left_;
            if (left_ != 0) inner_->start(target);
            // An endless repetition of something that takes no time gets one turn a frame.
            if (left_ == kForever && left >= dt) return kRunning;
            dt = left;
        }
        return dt;
    }

private:
    ActionPtr inner_;
    int times_;
    int left_ = 0;
};

// Only an Interval has a pace to bend; a sequence, group or repetition comes back unchanged. The
// curve is set on the given action itself, so a second easing replaces the first.
ActionPtr bent(ActionPtr inner, std::function<float(float)> curve) {
    if (auto* interval = dynamic_cast<Interval*>(inner.get())) interval->curve = std::move(curve);
    return inner;
}

}  // namespace

namespace actions {

ActionPtr moveTo(float seconds, Vec2 position) { return std::make_shared<MoveTo>(seconds, position); }
ActionPtr moveBy(float seconds, Vec2 delta) { return std::make_shared<MoveBy>(seconds, delta); }
ActionPtr scaleTo(float seconds, float x, float y) { return std::make_shared<ScaleTo>(seconds, Vec2{x, y}); }
ActionPtr rotateTo(float seconds, float degrees) { return std::make_shared<Rotate>(seconds, degrees, false); }
ActionPtr rotateBy(float seconds, float degrees) { return std::make_shared<Rotate>(seconds, degrees, true); }
ActionPtr fadeTo(float seconds, std::uint8_t opacity) { return std::make_shared<FadeTo>(seconds, opacity); }
ActionPtr tintTo(float seconds, Color3 color) { return std::make_shared<TintTo>(seconds, color); }
ActionPtr delay(float seconds) { return std::make_shared<Delay>(seconds); }

ActionPtr call(std::function<void()> function) {
    return std::make_shared<Instant>([function = std::move(function)](Node&) { function(); });
}
ActionPtr hide() {
    return std::make_shared<Instant>([](Node& node) { node.setVisible(false); });
}
ActionPtr place(Vec2 position) {
    return std::make_shared<Instant>([position](Node& node) { node.setPosition(position); });
}
ActionPtr removeSelf() {
    return std::make_shared<Instant>([](Node& node) { node.removeFromParent(); });
}

ActionPtr sequence(std::vector<ActionPtr> steps) { return std::make_shared<Sequence>(std::move(steps)); }
ActionPtr spawn(std::vector<ActionPtr> together) { return std::make_shared<Spawn>(std::move(together)); }
// Negative counts become 0, because -1 would repeat for ever.
ActionPtr repeat(ActionPtr inner, int times) { return std::make_shared<Repeat>(std::move(inner), std::max(times, 0)); }
ActionPtr repeatForever(ActionPtr inner) { return std::make_shared<Repeat>(std::move(inner), Repeat::kForever); }

// Starts slowly for rates above 1: with a rate of 2, half the time covers a quarter of the way.
// easeOut() is its mirror image and covers three quarters.
ActionPtr easeIn(ActionPtr inner, float rate) {
    return bent(std::move(inner), [rate](float t) { return std::pow(t, rate); });
}
ActionPtr easeOut(ActionPtr inner, float rate) {
    return bent(std::move(inner), [rate](float t) { return 1 - std::pow(1 - t, rate); });
}
// Two halves that meet at 0.5: with a rate of 2, a quarter of the time gives 0.125 and three
// quarters give 0.875.
ActionPtr easeInOut(ActionPtr inner, float rate) {
    return bent(std::move(inner),
                [rate](float t) { return t < 0.5f ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2; });
}
// Swings back before it goes forward: at half the time the share is about -0.09.
ActionPtr easeBackIn(ActionPtr inner) {
    constexpr float kBack = 1.70158f;  // a tenth of the way
    return bent(std::move(inner), [](float t) { return t * t * ((kBack + 1) * t - kBack); });
}
ActionPtr easeExponentialOut(ActionPtr inner) {
    // Half the way is done after a tenth of the time. At 1 the formula would give only about
    // 0.999, hence the separate case.
    return bent(std::move(inner), [](float t) { return t < 1 ? 1 - std::exp2(-10 * t) : 1; });
}

}  // namespace actions
