/*
 * Lets a figure wander: it starts at a random place on a random street, walks to the end, picks a
 * linked street and goes on. Each change of state passes through enterState and goMoving, which
 * stop the old movement, start a new one where the state allows it and choose the pictures. The
 * end of a movement calls onArrived, and loopfun closes the circle. Subclasses steer this through
 * the virtual methods for speed, pictures, target and next street.
 */
#include "game/ImperialScene/ImperialNpcBase.h"

#include "CommonLib/Format.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Random.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ImperialData.h"
#include "host/Notification.h"

namespace {

constexpr Notification kListen{"all_set_listen"};

// The list must not be empty; for points this means that each one needs a link.
template <class T>
const T& anyOf(const std::vector<T>& choices) {
    return choices[randomBelow(static_cast<int>(choices.size()))];
}

}  // namespace

void playFrames(Sprite& body, const NpcFrames& frames, float secondsPerFrame) {
    // Without this an earlier loop would go on and change the pictures in turn with the new one.
    body.stopAllActions();
    body.setVisible(!frames.empty());
    if (frames.empty()) return;
    body.setFrame(frames.front());
    // Holds its own copy of the frames and its place among them; with 8 frames the place after 7
    // is 0 again.
    const auto next = [&body, frames, shown = std::size_t{0}]() mutable {
        shown = (shown + 1) % frames.size();
        body.setFrame(frames[shown]);
    };
    body.runAction(actions::repeatForever(actions::sequence({actions::delay(secondsPerFrame), actions::call(next)})));
}

std::shared_ptr<Sprite> createShadow(float scale, float y) {
    constexpr std::uint8_t kOpacity = 125;
    auto shadow = CCLoadSprite::createSprite("imp_shadow.png");
    if (!shadow) return std::make_shared<Sprite>();
    shadow->setScale(scale);
    shadow->setOpacity(kOpacity);
    shadow->setPosition(0, y);
    return shadow;
}

// Called after construction and not from a constructor, since it relies on virtual methods of the
// finished class.
void ImperialNpcBase::init() {
    constexpr float kTouchSide = 50;
    const PointTable& points = getPointTable();
    startPtIdx_ = 1 + randomBelow(points.count());
    endPtIdx_ = anyOf(points[startPtIdx_].linkPoint);
    const Vec2 start = points[startPtIdx_].pos;
    // From 0.01 to 0.99 of the street, so that a figure never starts exactly on a point.
    const float share = static_cast<float>(1 + randomBelow(99)) / 100;
    setPosition(start + (points[endPtIdx_].pos - start) * share);

    auto shadow = createShadow(0.3f, -15);
    bg_ = shadow.get();
    addChild(std::move(shadow));
    auto body = CCLoadSprite::createSprite("Friend_apply_icon.png");
    if (!body) body = std::make_shared<Sprite>();
    body_ = body.get();
    addChild(std::move(body));
    auto area = Node::create();
    area->setContentSize(kTouchSide, kTouchSide);
    area->setAnchorPoint(0.5f, 0.5f);
    touchLayer_ = area.get();
    addChild(std::move(area));
    setTouchEnabled(true);
    // Comes last, because it starts the walk and the pictures and so needs the street, the
    // position and body_.
    setFree();
}

void ImperialNpcBase::onEnter() {
    if (listens()) {
        CCSafeNotificationCenter::observe(this, kListen, [this] {
            // Thinking figures and those on an errand are not disturbed.
            if (state_ == NpcState::Free) setListen();
        });
    }
    // Both run once now, so that depth and mood need not wait for the schedule.
    update();
    onEnterFrame();
    scheduleInScene([this](float) { update(); });
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void ImperialNpcBase::update() { setZOrder(depthAt(getPositionY())); }

void ImperialNpcBase::onEnterFrame() {
    if (state_ == NpcState::Thinking || state_ == NpcState::Listen) {
        // One chance in five each second ends a pause, about five seconds on average; a walk is
        // broken off after about twenty. The Working state matches neither branch.
        if (randomBelow(5) == 0) setFree();
    } else if (state_ == NpcState::Free && randomBelow(20) == 0) {
        setThinking();
    }
}

void ImperialNpcBase::enterState(NpcState state) {
    state_ = state;
    goMoving();
}

void ImperialNpcBase::fixStartEndPtIdx() {
    startPtIdx_ = endPtIdx_;
    endPtIdx_ = anyOf(getPointTable()[startPtIdx_].linkPoint);
}

Vec2 ImperialNpcBase::getTargetPosition() const { return getPointTable()[endPtIdx_].pos; }

void ImperialNpcBase::goMoving() {
    stopAllActions();
    // A figure that stands keeps its street, so setFree later resumes the same walk from where it
    // stopped.
    if (state_ != NpcState::Thinking && state_ != NpcState::Listen) moveSelf();
    fixBodyCartoon();
}

void ImperialNpcBase::moveSelf() {
    const Vec2 target = getTargetPosition();
    // Time follows from distance, which keeps the pace even: 120 points at speed 30 take 4
    // seconds.
    const float seconds = ccpDistance(getPosition(), target) / getSpeed();
    runAction(actions::sequence({actions::moveTo(seconds, target), actions::call([this] { onArrived(); })}));
}

void ImperialNpcBase::loopfun() {
    stopAllActions();
    const int direction = getCurrentDirection();
    fixStartEndPtIdx();
    // The pictures restart only on a turn. From point 1 over 2 to 7 the direction stays 4 and the
    // steps run on smoothly; from 1 over 2 to 3 it changes to 3.
    if (direction == getCurrentDirection()) {
        moveSelf();
    } else {
        goMoving();
    }
}

void ImperialNpcBase::fixBodyCartoon() { playFrames(*body_, getCurFrames(), getCurFrameDt()); }

int ImperialNpcBase::getCurrentDirection() const {
    const PointTable& points = getPointTable();
    return getDirectionBySpEp(points[startPtIdx_].pos, points[endPtIdx_].pos);
}

int ImperialNpcBase::getDirectionBySpEp(Vec2 startpos, Vec2 endpos) {
    const Vec2 way = endpos - startpos;
    if (way.x < 0 && way.y > 0) return 2;
    if (way.x > 0 && way.y > 0) return 3;
    if (way.x > 0 && way.y < 0) return 4;
    // Down to the left, and also each way along an axis or of no length.
    return 1;
}

bool ImperialNpcBase::onTouchBegan(float x, float y) { return isTouchInside(touchLayer_, x, y); }

void ImperialNpcBase::onTap(float x, float y) {
    if (!isTouchInside(touchLayer_, x, y)) return;
    // Posted before the speech opens; the tapped figure hears it too and stops if it is free and
    // listens.
    CCSafeNotificationCenter::postNotification(kListen);
    showTouchPop();
}
