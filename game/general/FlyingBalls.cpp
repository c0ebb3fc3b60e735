/*
 * Sends a group of balls along curved ways across a layer and removes them at the end. A ball runs
 * two actions side by side: a sequence for its look and lifetime, and a Flight that moves it.
 * Neither waits for the other, so their times have to be chosen together. The helpers at the end
 * work out places in the layer's own points, which is what flyBalls expects.
 */
#include "game/general/FlyingBalls.h"

#include <algorithm>

#include "CommonLib/Random.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr int kAboveAll = 10000;

/// How far the way bends to the side at its start and at its end.
struct Bend {
    float start, end;
};

// Both ends bend to the same side, so the way is a single arc and not an S. A distance lies
// between 30 and 60: side -1 with draws of 0 and 30 gives -30 and -60.
Bend pickBend() {
    constexpr int kLeast = 30, kMore = 31;
    const float side = randomBelow(2) == 0 ? 1.0f : -1.0f;
    const auto distance = [&] { return side * static_cast<float>(kLeast + randomBelow(kMore)); };
    const float start = distance();
    return {start, distance()};
}

// A cubic Bézier curve whose two inner points are shifted sideways only. With equal bends of 40,
// the ball is 40 * (3/8 + 3/8) = 30 points aside at half time.
class Flight : public Action {
public:
    Flight(float seconds, Vec2 from, Vec2 to, Bend bend)
        : seconds_(seconds), points_{from, from + Vec2{bend.start, 0}, to + Vec2{bend.end, 0}, to} {}

    void start(Node&) override { elapsed_ = 0; }
    float step(Node& target, float dt) override {
        constexpr float kRunning = -1;
        elapsed_ += dt;
        // Capped at 1, so a long last frame puts the ball on its goal and not beyond it.
        const float t = std::min(elapsed_ / seconds_, 1.0f), rest = 1 - t;
        target.setPosition(points_[0] * (rest * rest * rest) + points_[1] * (3 * rest * rest * t) +
                           points_[2] * (3 * rest * t * t) + points_[3] * (t * t * t));
        // A negative result means still running; otherwise it is the time left over. A flight of
        // 0.5 seconds that has reached 0.52 returns 0.02.
        return elapsed_ >= seconds_ ? elapsed_ - seconds_ : kRunning;
    }

private:
    float seconds_;
    float elapsed_ = 0;
    Vec2 points_[4];
};

}  // namespace

// The result is never 0, which matters because an aside of 0 tells flyBalls to pick a way for each
// ball.
float pickAside() { return pickBend().start; }

void flyBalls(Node& layer, Vec2 from, Vec2 to, const BallFlight& flight) {
    const bool isOneWay = flight.aside != 0;
    for (int i = 0; i < flight.count; ++i) {
        const auto ball = CCLoadSprite::createSprite("skill_fly_ball.png");
        // All balls share this picture, so if it is missing the rest needn't be tried.
        if (!ball) return;
        ball->setPosition(from);
        if (isOneWay) ball->setOpacity(0);
        constexpr float kAppear = 0.1f, kSmall = 0.3f;
        // The last step removes the ball wherever its flight has got to. With a wait of 0.2 and a
        // fade of 0.5, a ball on the common way is gone after 0.2 + 0.1 + 0.5 = 0.8 seconds.
        ball->runAction(
            actions::sequence({actions::delay(flight.wait), actions::fadeIn(isOneWay ? kAppear : 0),
                               actions::spawn({actions::scaleTo(flight.fade, kSmall), actions::fadeOut(flight.fade)}),
                               actions::removeSelf()}));
        // The balls set off together and spread out by speed: with 0.5 and 0.04, the third one
        // takes 0.58 seconds.
        const float seconds = flight.seconds + flight.more * static_cast<float>(i);
        const Bend bend = isOneWay ? Bend{flight.aside, flight.aside} : pickBend();
        ball->runAction(std::make_shared<Flight>(seconds, from, to, bend));
        layer.addChild(ball, kAboveAll);
    }
}

Vec2 aboveWindow(const Node& layer) {
    constexpr float kAbove = 150;
    const Size area = layer.getContentSize();
    // Taking off the layer's own y keeps the goal still when the layer is moved: with a height of
    // 1000 and y at 200 it is 950, which is 1150 in the parent.
    return {area.width / 2, area.height + kAbove - layer.getPositionY()};
}

Vec2 placeIn(const Node& layer, const Node& node, Vec2 moved) {
    const Node* parent = node.getParent();
    const Vec2 at = node.getPosition() + moved;
    // A node's position is given in its parent's points, so the parent converts it; without a
    // parent it is taken as a world position.
    return layer.convertToNodeSpace(parent ? parent->convertToWorldSpace(at) : at);
}
