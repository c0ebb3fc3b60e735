/*
 * Moves a node by two fading sines and adds only the change since the last step, so that its other
 * movements are kept.
 */
#include "engine/Shake.h"

#include <cmath>

#include "engine/Node.h"

namespace {

class Shake : public Action {
public:
    Shake(float seconds, Vec2 strength) : seconds_(seconds), strength_(strength) {}

    void start(Node&) override {
        elapsed_ = 0;
        away_ = {};
    }
    float step(Node& target, float dt) override {
        // Out of step with each other, so that the way is no line.
        constexpr float kSideways = 71, kUpward = 93;
        elapsed_ += dt;
        const bool isOver = elapsed_ >= seconds_;
        // Reaches 0 at the end, so the last step takes back the whole of away_; a duration of 0
        // never gets to the division.
        const float left = isOver ? 0 : 1 - elapsed_ / seconds_;
        const Vec2 away{strength_.x * left * std::sin(elapsed_ * kSideways),
                        strength_.y * left * std::sin(elapsed_ * kUpward)};
        target.setPosition(target.getPosition() + (away - away_));
        away_ = away;
        // The time left over once done, or -1 while it runs.
        return isOver ? elapsed_ - seconds_ : -1;
    }

private:
    float seconds_;
    Vec2 strength_;
    float elapsed_ = 0;
    Vec2 away_;
};

}  // namespace

ActionPtr actions::shake(float seconds, Vec2 strength) { return std::make_shared<Shake>(seconds, strength); }
