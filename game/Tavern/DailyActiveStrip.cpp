/*
 * Draws the day's points as a bar that can be scrolled, with the boxes along it and a plate with
 * the number at its end. The nodes are built by create; reloadData places the boxes and sets the
 * bar to the points shown last time, and grow then lets step run it up to the present ones. Bar
 * widths, places_ and claimable_ are all measured in the scroll view's container, so its offset
 * must be added to get a position in the strip.
 */
#include "game/Tavern/DailyActiveStrip.h"

#include <algorithm>
#include <utility>

#include "engine/Colors.h"
#include "game/Tavern/DailyActiveBoxInfoCell.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/DailyActiveController.h"
#include "host/FunBuildController.h"

namespace {

// Box centres are 112 apart from 70 on: 70, 182, 294.
constexpr float kBoxWidth = 112, kFirstBox = 70, kAfterLast = 115;
/// The bar begins outside the strip.
constexpr float kBarStart = -30, kBarHeight = 20, kBarY = 44;
/// Where a cell has its box and the mark of the bar, from its middle.
constexpr float kCellMark = 44;

/// The strip is twice as large on tablets. What isn't is told in points of either.
float own(float phone, float tablet) { return CCCommonUtilsForLua::isIosAndroidPad() ? tablet / 2 : phone; }
// Per second, in the strip's own units: 60 on phones and 30 on tablets, where the doubled strip
// makes it 60 again.
float speed() { return own(60, 60); }
/// From here on the bar doesn't fit into the strip.
float farAlong() { return own(560, 560); }
float headY() { return own(55, 100); }
/// A reached box is passed by so much: there stands its mark.
float toMark() { return own(44, 44); }

}  // namespace

std::shared_ptr<DailyActiveStrip> DailyActiveStrip::create(Size size) {
    auto strip = std::make_shared<DailyActiveStrip>();
    strip->setContentSize(size);
    const auto scroll = ScrollView::create(size);
    scroll->setDirection(Direction::Horizontal);
    // Keeps the start of the bar from being pulled to the right. Setting the offset to 0 can't
    // repeat this, since 0 isn't above 0. The pointer is bare because the scroll view owns this
    // function and would otherwise keep itself alive.
    scroll->scrolled = [scroll = scroll.get()] {
        if (scroll->getContentOffset().x > 0) scroll->setContentOffset({});
    };
    strip->scroll_ = scroll.get();
    strip->addChild(scroll);

    // The order of adding is the order of drawing: the plate comes last and lies over the boxes
    // and the glow.
    Node* track = scroll->getContainer();
    const auto ground = Scale9Sprite::create("bar_bg.png");
    strip->ground_ = ground.get();
    ground->setAnchorPoint(0, 0.5f);
    ground->setPosition(kBarStart, kBarY);
    track->addChild(ground);
    const auto bar = Scale9Sprite::create("bar_green.png");
    bar->setName("m_progress");
    bar->setAnchorPoint(0, 0.5f);
    bar->setPosition(kBarStart, kBarY);
    strip->bar_ = bar.get();
    track->addChild(bar);

    constexpr float kNumberFont = 19, kNumberX = 21, kNumberY = 16;
    const auto none = Label::create("0", kNumberFont);
    none->setColor(colors::kHeading);
    none->setPosition(kNumberX, kNumberY);
    track->addChild(none);

    const auto glow = Node::create();
    glow->setName("m_headNode");
    for (const char* name : {"Loading_1", "Loading_2", "Loading_3"}) addParticle(*glow, name);
    strip->glow_ = glow.get();
    track->addChild(glow);

    const auto boxes = Node::create();
    strip->boxes_ = boxes.get();
    track->addChild(boxes);

    constexpr float kScoreFont = 20, kAbovePlate = 4;
    const float plateY = own(30, 50);
    const auto head = Node::create();
    const auto plate = CCLoadSprite::createSprite("daily_quest_shape.png");
    plate->setPositionY(plateY);
    head->addChild(plate);
    const auto score = Label::create("0", kScoreFont, "Arial_Bold_Border.fnt");
    score->setName("m_scoreLabel");
    score->setPositionY(plateY + kAbovePlate);
    strip->score_ = score.get();
    head->addChild(score);
    strip->head_ = head.get();
    track->addChild(head);
    strip->showWidth(0);
    return strip;
}

// The boxes must be placed before any widthOf, which reads their places.
void DailyActiveStrip::reloadData() {
    unschedule(timer_);
    addBoxes();
    points_ = DailyActiveController::getActivePoints();
    const int full = DailyActiveController::getTotalPoint();
    // Read before the next line overwrites it. The bar thus starts where the player last saw it,
    // and a second reload starts from the present points.
    shown_ = std::min(DailyActiveController::getPreActPoint(), full);
    DailyActiveController::setPreActPoint(points_);
    wanted_ = widthOf(std::min(points_, full));
    score_->setString(shown_);
    showWidth(widthOf(shown_));

    // The first box that can be opened comes into view, or else the end of a long bar.
    if (claimable_ > 0) scrollTo(kBoxWidth + own(50, 50) - claimable_);
    else if (width_ > farAlong()) scrollTo(farAlong() - own(115, 115) - width_);
    // Dragging would fight with the scrolling in step, which allows it again once the bar has
    // arrived. So grow has to follow a reload.
    scroll_->setDragEnabled(false);
}

/// No further than to its end.
void DailyActiveStrip::scrollTo(float x) { scroll_->setContentOffset(scroll_->limited({x, 0})); }

void DailyActiveStrip::addBoxes() {
    boxes_->removeAllChildren();
    places_.clear();
    int place = 0, reached = 0;
    bool isFound = false;
    const int castle = FunBuildController::getMainCityLv();
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const float x = kBoxWidth * static_cast<float>(place) + kFirstBox;
        const auto cell =
            DailyActiveBoxInfoCell::create(number, place + 1, DailyActiveBoxInfoCell::lookOf(place, castle));
        ++place;
        // Kept even if the cell couldn't be made, because widthOf uses at(), which throws for a
        // number that isn't there.
        places_[number] = x;
        if (box.state != BOX_UN_COMPLETE) ++reached;
        // The exchange is reached just for boxes that can be opened, so the first of them wins.
        // With two boxes taken and the third ready, reached is 3 and claimable_ is 336, close to
        // that box's mark at 338 on phones.
        if (box.state == BOX_COMPLETE && !std::exchange(isFound, true))
            claimable_ = kBoxWidth * static_cast<float>(reached);
        if (!cell) continue;
        // Puts the cell's mark on the spot where widthOf ends for this box. On phones the two
        // distances cancel out; on tablets the cell moves 22 to the left.
        cell->setPosition(x + toMark() - kCellMark, cell->getContentSize().height / 2);
        boxes_->addChild(cell, 0, place);
    }
    const float length = kBoxWidth * static_cast<float>(place) + kAfterLast;
    scroll_->setScrollSize({length, scroll_->getViewSize().height});
    // Fills the view even with few boxes. Subtracting the negative start adds the 30 that lie
    // outside the strip.
    ground_->setContentSize({std::max(length, scroll_->getViewSize().width) - kBarStart, kBarHeight});
}

// Between two boxes the bar grows in proportion to the points. With boxes at 20 and 50 points, 35
// is halfway: 70 + 0.5 * 112 + 44 = 170 on phones.
float DailyActiveStrip::widthOf(int points) const {
    if (points <= 0) return 0;
    float before = 0, beforeX = 0;
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const auto needed = static_cast<float>(box.point);
        const float x = places_.at(number);
        if (needed >= static_cast<float>(points)) {
            const float part = needed > before ? (static_cast<float>(points) - before) / (needed - before) : 1;
            return beforeX + part * (x - beforeX) + toMark();
        }
        before = needed;
        beforeX = x;
    }
    // Beyond the last box the bar stays at that box's mark.
    return beforeX + toMark();
}

// Bar, glow and plate must move together, so changes of width go through here. The bar is 30
// longer than the width because it begins at -30.
void DailyActiveStrip::showWidth(float width) {
    width_ = width;
    bar_->setContentSize({width - kBarStart, kBarHeight});
    glow_->setPosition(width, headY());
    head_->setPosition(width, headY());
}

// Stops a run already under way, or two timers would double the speed.
void DailyActiveStrip::grow() {
    unschedule(timer_);
    timer_ = schedule([this](float dt) { step(dt); });
}

void DailyActiveStrip::step(float dt) {
    // The number rises by one a call, independently of the bar, and jumps to its final value when
    // the bar arrives.
    shown_ = std::min(shown_ + 1, points_);
    const float width = width_ + speed() * dt;
    // If no points were added, the first call ends here and allows dragging.
    if (width >= wanted_) {
        unschedule(timer_);
        shown_ = points_;
        showWidth(wanted_);
        scroll_->setDragEnabled(true);
    } else {
        showWidth(width);
        // Follows the bar only when its goal lies far along, it is past half of that, and no box
        // waits to be opened. The content moves left as fast as the bar grows, so the plate seems
        // to stand still.
        if (wanted_ > farAlong() && width_ > farAlong() / 2 && claimable_ == 0)
            scrollTo(scroll_->getContentOffset().x - speed() * dt);
    }
    score_->setString(shown_);
}

Vec2 DailyActiveStrip::endInWorld() const { return head_->convertToWorldSpace({own(30, 30), 0}); }

// Prefers the last box that can be opened and whose mark is still inside the view. With an offset
// of -174 and such boxes at 294 and 406, a view 560 wide gives 406 - 174 = 232, less half a box
// width when flipped.
std::optional<float> DailyActiveStrip::claimableX() const {
    if (claimable_ == 0) return {};
    const float offset = scroll_->getContentOffset().x;
    float x = claimable_ + offset;
    for (const auto& [number, box] : DailyActiveController::boxes()) {
        const auto* place = findIn(places_, number);
        if (box.state != BOX_COMPLETE || !place) continue;
        // Places rise from box to box, so those after this one are out of view as well.
        if (*place + toMark() + offset > scroll_->getViewSize().width) break;
        x = *place + offset - (CCCommonUtilsForLua::isFlip() ? kBoxWidth / 2 : 0);
    }
    return x;
}
