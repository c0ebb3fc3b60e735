#include "game/Tavern/DailyActiveStrip.h"

#include <algorithm>
#include <string>

#include "engine/Colors.h"
#include "game/Tavern/DailyActiveBoxInfoCell.h"
#include "host/CCLabelZKBMFont.h"
#include "host/CCLoadSprite.h"
#include "host/DailyActiveController.h"
#include "host/FunBuildController.h"
#include "host/ParticleController.h"

namespace {

constexpr float kBoxWidth = 112, kFirstBox = 70;
/// The bar begins so far inside the strip, and runs on behind the last box.
constexpr float kStart = 18, kEnd = 81;
constexpr float kBarHeight = 20, kBarY = 34;
/// The first points fill so much of the bar at once: its end is always seen. The boxes stand as much further on.
constexpr float kLeast = 44;
constexpr float kSpeed = 60;
/// From here on the bar doesn't fit into the strip.
constexpr float kFarAlong = 560;

}  // namespace

std::shared_ptr<DailyActiveStrip> DailyActiveStrip::create(Size size) {
    auto strip = std::make_shared<DailyActiveStrip>();
    strip->setContentSize(size);
    const auto scroll = ScrollView::create(size);
    scroll->setDirection(Direction::Horizontal);
    scroll->setBounceable(false);
    strip->scroll_ = scroll.get();
    strip->addChild(scroll);

    const auto track = Node::create();
    track->setPositionX(kStart);
    strip->track_ = track.get();
    scroll->getContainer()->addChild(track);

    const auto ground = Scale9Sprite::create("bar_bg.png");
    ground->setName("m_barGround");
    ground->setAnchorPoint(0, 0.5f);
    ground->setPosition(0, kBarY);
    track->addChild(ground);
    const auto bar = Scale9Sprite::create("bar_green.png");
    bar->setName("m_progress");
    bar->setAnchorPoint(0, 0.5f);
    bar->setPosition(0, kBarY);
    strip->bar_ = bar.get();
    track->addChild(bar);

    constexpr float kNumberFont = 19, kNumberY = 14;
    const auto none = Label::create("0", kNumberFont);
    none->setColor(colors::kHeading);
    none->setPosition(0, kNumberY);
    track->addChild(none);

    const auto boxes = Node::create();
    strip->boxes_ = boxes.get();
    track->addChild(boxes);

    const auto head = Node::create();
    head->setName("m_headNode");
    for (const char* glow : {"Loading_1", "Loading_2", "Loading_3"}) {
        if (const NodePtr particle = ParticleController::createParticle(glow)) head->addChild(particle);
    }
    constexpr float kScoreFont = 20;
    const auto score = Label::create("0", kScoreFont, "Arial_Bold_Border.fnt");
    score->setName("m_scoreLabel");
    strip->score_ = score.get();
    head->addChild(score);
    strip->head_ = head.get();
    track->addChild(head);
    return strip;
}

void DailyActiveStrip::reloadData() {
    unschedule(timer_);
    addBoxes();
    points_ = DailyActiveController::getActivePoints();
    const int full = DailyActiveController::getTotalPoint();
    shown_ = std::min(DailyActiveController::getPreActPoint(), full);
    DailyActiveController::setPreActPoint(points_);
    wanted_ = widthOf(std::min(points_, full));
    score_->setString(shown_);
    showWidth(widthOf(shown_));

    // The first box that can be opened comes into view, or else the end of the bar.
    constexpr float kBeforeBox = 162, kBeforeEnd = 445;
    scrollTo(claimable_ > 0 ? kBeforeBox - claimable_ : width_ > kFarAlong ? kBeforeEnd - width_ : 0);
    scroll_->setDragEnabled(false);
}

void DailyActiveStrip::scrollTo(float offset) {
    const float last = scroll_->getViewSize().width - scroll_->getScrollSize().width;
    scroll_->setContentOffset({std::clamp(offset, last, 0.0f), 0});
}

void DailyActiveStrip::addBoxes() {
    boxes_->removeAllChildren();
    places_.clear();
    claimable_ = 0;
    int place = 0, reached = 0;
    const int castle = FunBuildController::getMainCityLv();
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const float x = kBoxWidth * static_cast<float>(place) + kFirstBox;
        const auto cell =
            DailyActiveBoxInfoCell::create(number, place + 1, DailyActiveBoxInfoCell::lookOf(place, castle));
        ++place;
        places_[number] = x;
        if (box.state != BOX_UN_COMPLETE) ++reached;
        if (box.state == BOX_COMPLETE && claimable_ == 0) claimable_ = kBoxWidth * static_cast<float>(reached);
        if (!cell) continue;
        cell->setPosition(x + kLeast, cell->getContentSize().height / 2);
        boxes_->addChild(cell, 0, place);
    }
    const float length = kBoxWidth * static_cast<float>(place) + kEnd;
    scroll_->setScrollSize({std::max(length + kStart, scroll_->getViewSize().width), scroll_->getViewSize().height});
    if (Node* ground = track_->findByName("m_barGround")) ground->setContentSize({length, kBarHeight});
}

float DailyActiveStrip::widthOf(int points) const {
    if (points <= 0) return 0;
    float before = 0, beforeX = 0;
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const auto needed = static_cast<float>(box.point);
        const float x = places_.at(number);
        if (needed >= static_cast<float>(points)) {
            const float part = needed > before ? (static_cast<float>(points) - before) / (needed - before) : 1;
            return beforeX + part * (x - beforeX) + kLeast;
        }
        before = needed;
        beforeX = x;
    }
    return beforeX + kLeast;
}

void DailyActiveStrip::showWidth(float width) {
    width_ = width;
    bar_->setContentSize({std::max(width, 1.0f), kBarHeight});
    bar_->setVisible(width > 0);
    head_->setPosition(width, kBarY);
}

void DailyActiveStrip::grow() {
    unschedule(timer_);
    timer_ = schedule([this](float dt) { step(dt); });
}

void DailyActiveStrip::step(float dt) {
    shown_ = std::min(shown_ + 1, points_);
    const float width = width_ + kSpeed * dt;
    if (width >= wanted_) {
        unschedule(timer_);
        shown_ = points_;
        showWidth(wanted_);
        scroll_->setDragEnabled(true);
    } else {
        showWidth(width);
        if (wanted_ > kFarAlong && width_ > kFarAlong / 2 && claimable_ == 0)
            scrollTo(scroll_->getContentOffset().x - kSpeed * dt);
    }
    score_->setString(shown_);
}

Vec2 DailyActiveStrip::headInWorld() const { return track_->convertToWorldSpace({width_, kBarY}); }

std::optional<float> DailyActiveStrip::claimableX() const {
    std::optional<float> x;
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const auto place = places_.find(number);
        if (box.state == BOX_COMPLETE && place != places_.end())
            x = kStart + place->second + kLeast + scroll_->getContentOffset().x;
    }
    return x;
}
