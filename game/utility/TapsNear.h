// Taps that a drag ends for good: the finger may come back, and presses nothing.
#pragma once

#include "engine/FollowsDrags.h"
#include "engine/Node.h"

/// A `Base` whose taps allow a squared distance of `kReach` from the press.
template <class Base, int kReach = 200>
class TapsNear : public Base, public FollowsDrags {
public:
    bool touchBegan(const Touch& touch) override {
        wentFar_ = false;
        return Base::touchBegan(touch);
    }
    void touchMoved(const Touch& touch) override {
        wentFar_ = wentFar_ || !isNear(touch);
        Base::touchMoved(touch);
    }
    bool isTap(const Touch& touch) const override { return !wentFar_ && isNear(touch); }

private:
    static bool isNear(const Touch& touch) {
        const Vec2 way = touch.way();
        return way.x * way.x + way.y * way.y <= kReach;
    }

    bool wentFar_ = false;
};
