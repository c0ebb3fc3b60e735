/*
 * Turns a table of pages into a ring by laying a copy of the last page before the first and a copy
 * of the first after the last. A press becomes a tap, or a drag that `release` ends by choosing a
 * position and gliding there; `settle` then swaps a copy for its real page and tells the caller.
 * `phase_` decides which touches count, and `shown_` is set just before the caller is told. The
 * caller's functions get item numbers, while the table works with positions.
 */
#include "game/utility/TableViewCircle.h"

#include <algorithm>
#include <cmath>

#include "engine/Director.h"

namespace {

constexpr float kTurnParts = 5;  // a drag past one part of a page in so many turns it
constexpr float kDrag = 10;      // as far as a press may move, in the carousel's own points
constexpr float kReleaseSeconds = 0.2f;
constexpr float kStepSeconds = 0.25f;
constexpr int kSettleAction = 0x5e77;

}  // namespace

std::shared_ptr<TableViewCircle> TableViewCircle::create(Param param) {
    auto carousel = std::make_shared<TableViewCircle>();
    TableViewCircle* self = carousel.get();
    self->Node::setContentSize(param.size);
    self->items_ = param.cellNum;
    self->pageSize_ = param.cellSize.value_or(param.size);
    self->askCount_ = param.numFunc;
    self->moved_ = param.cellMoveEvent;
    self->touched_ = param.cellTouchedEvent;

    TableViewExt::Param list = param;
    // A missing function has to stay empty, since a wrapper around it would pass the check in
    // `build` and fail only when called.
    if (list.createFunc) {
        // The carousel keeps this function itself, so it captures a plain pointer; a shared one
        // would keep the carousel alive for good.
        list.createFunc = [self, make = param.createFunc](int position) { return make(self->itemAt(position)); };
    }
    if (list.refreshFunc) {
        list.refreshFunc = [self, refill = param.refreshFunc](TableViewCell& cell, int position) {
            refill(cell, self->itemAt(position));
        };
    }
    // The table gets the number of positions, so 3 items make 5 rows. Asking here also renews
    // `items_` on a reload before `reInit` works with it.
    list.numFunc = [self] {
        if (self->askCount_) self->items_ = self->askCount_();
        return self->positions();
    };
    list.touchFunc = nullptr;
    if (!self->build(std::move(list))) return nullptr;

    // Only the carousel moves its pages; buttons on them go on working.
    self->getTableView()->setTouchEnabled(false);
    // Named through `Node` because the list's own functions of these names pass the setting on to
    // the inner table.
    self->Node::setTouchEnabled(true);
    self->Node::setSwallowsTouches(false);
    self->setFollowsChildTouches(true);
    self->reInit();
    return carousel;
}

// With 3 items, positions 0 to 4 show items 2, 0, 1, 2, 0. Adding `items_` - 1 rather than taking
// off 1 keeps position 0 from going negative.
int TableViewCircle::itemAt(int position) const { return items_ > 1 ? (position + items_ - 1) % items_ : position; }

Vec2 TableViewCircle::offsetOf(int position) const {
    if (items_ <= 1) return {};
    if (isHorizontal()) return {-pageLength() * position, 0};
    // Vertical offsets run the other way: with 3 items and pages of 100, position 0 lies at -400,
    // position 1 at -300 and position 4 at 0.
    return {0, -pageLength() * (items_ + 1 - position)};
}

void TableViewCircle::reInit() {
    shown_ = items_ > 1 ? 1 : 0;
    phase_ = Phase::Idle;
    stopActionByTag(kSettleAction);
    setContentOffset(offsetOf(shown_));
    if (moved_) moved_(cellAtIndex(shown_), 0);
}

void TableViewCircle::reloadData() {
    TableViewExt::reloadData();
    reInit();
}

void TableViewCircle::resetListByNumChange(int num) {
    // Lasts only without `askCount_`, whose answer replaces it during the reload.
    items_ = num;
    reloadData();
}

// A second finger on a held carousel is taken, and does nothing.
bool TableViewCircle::touchBegan(const Touch& touch) {
    if (isHeld()) return isPointInside(touch.location);
    if (!onTouchBegan(touch.location.x, touch.location.y)) return false;
    finger_ = touch.id;
    onButton_ = touch.taken;
    return true;
}

void TableViewCircle::touchMoved(const Touch& touch) {
    if (touch.id != finger_) return;
    onTouchMoved(touch.location.x, touch.location.y);
    if (!hasMoved_ || !onButton_) return;
    // A finger that doesn't follow the pages is left to what lies on them, such as a list.
    const Vec2 way = touch.way();
    // In a horizontal carousel a way of (12, 5) takes the finger from the button, while (5, 12)
    // leaves it there.
    if ((std::fabs(way.x) > std::fabs(way.y)) != isHorizontal()) return;
    onButton_ = false;
    Director::getInstance().touches().takeOver(touch.id, *this);
}

void TableViewCircle::touchEnded(const Touch& touch) {
    if (touch.id == finger_) TableViewExt::touchEnded(touch);
}

void TableViewCircle::touchCancelled(const Touch& touch) {
    if (touch.id == finger_) TableViewExt::touchCancelled(touch);
}

bool TableViewCircle::onTouchBegan(float x, float y) {
    // No press is taken during a glide, because the jump from a copy to its real page is still to
    // come.
    if (phase_ == Phase::Settling) return false;
    phase_ = Phase::Idle;
    if (!isShown() || !isPointInside({x, y})) return false;
    pressedAt_ = convertToNodeSpace({x, y});
    pressedOffset_ = getContentOffset();
    hasMoved_ = false;
    onButton_ = false;
    phase_ = Phase::Pressed;
    return true;
}

void TableViewCircle::onTouchMoved(float x, float y) {
    if (phase_ != Phase::Pressed) return;
    const Vec2 at = convertToNodeSpace({x, y});
    // Leaving the view ends the drag at once. The phase is no longer Pressed then, so the later
    // moves and the lifting of this finger do nothing.
    if (!isPointInside({x, y})) release(at);
    else if (std::hypot(at.x - pressedAt_.x, at.y - pressedAt_.y) >= kDrag) drag(at);
}

void TableViewCircle::onTouchEnded(float x, float y) {
    if (phase_ != Phase::Pressed) return;
    const Vec2 at = convertToNodeSpace({x, y});
    // The distance is measured again because the finger may lift far from the press without a move
    // reported in between.
    if (hasMoved_ || std::hypot(at.x - pressedAt_.x, at.y - pressedAt_.y) >= kDrag) {
        release(at);
        return;
    }
    // Idle comes before the tap, so that a call-back which starts a step keeps the Settling phase
    // it sets.
    phase_ = Phase::Idle;
    if (!onButton_) tap({x, y});
}

void TableViewCircle::onTouchCancelled(float x, float y) {
    if (phase_ != Phase::Pressed) return;
    if (hasMoved_) release(convertToNodeSpace({x, y}));
    else phase_ = Phase::Idle;
}

void TableViewCircle::setTableTouchEnabled(bool enabled) {
    Node::setTouchEnabled(enabled);
    // Only a held carousel is put back; a glide runs to its end and is still reported.
    if (!enabled && isHeld()) rest();
}

/// A glide goes on when the carousel comes back; a finger doesn't.
void TableViewCircle::onExit() {
    if (phase_ == Phase::Pressed) rest();
}

void TableViewCircle::rest() {
    if (phase_ == Phase::Idle) return;
    phase_ = Phase::Idle;
    // The cells follow when it is drawn again: nobody is called while a screen closes.
    getContainer()->stopAllActions();
    getContainer()->setPosition(offsetOf(shown_));
}

void TableViewCircle::drag(Vec2 at) {
    if (items_ <= 1) return;
    hasMoved_ = true;
    const float way = isHorizontal() ? at.x - pressedAt_.x : at.y - pressedAt_.y;
    if (std::fabs(way) < kDrag) return;
    const Vec2 low = minContainerOffset(), high = maxContainerOffset();
    // Reckoned from the offset at the press, not from the last move, so steps don't add up errors.
    // The limits stop the pages at the two copies.
    if (isHorizontal()) setContentOffset({std::clamp(pressedOffset_.x + way, low.x, high.x), 0});
    else setContentOffset({0, std::clamp(pressedOffset_.y + way, low.y, high.y)});
}

/// Turns to the next page in the direction of the drag once a fifth of it was passed, and springs back before that.
void TableViewCircle::release(Vec2 at) {
    if (items_ <= 1 || pageLength() <= 0) {
        phase_ = Phase::Idle;
        return;
    }
    hasMoved_ = true;
    const float way = isHorizontal() ? at.x - pressedAt_.x : at.y - pressedAt_.y;
    const float offset = (isHorizontal() ? pressedOffset_.x : pressedOffset_.y) + way;
    float page = std::floor(offset / pageLength());
    // `floor` gives the page on the lower side, so the share to pass depends on the direction.
    // With pages of 100 at offset -100, a drag of -30 gives -130, page -2 and a rest of 70; 350
    // isn't above 400, so it stays -2 and position 2 follows. A drag of -10 leaves a rest of 90,
    // and 450 brings it back to -1.
    if ((offset - page * pageLength()) * kTurnParts > pageLength() * (way > 0 ? 1 : kTurnParts - 1)) ++page;
    const int target = static_cast<int>(isHorizontal() ? -page : items_ + 1 + page);
    const int position = std::clamp(target, 0, items_ + 1);
    phase_ = Phase::Settling;
    setContentOffset(offsetOf(position), true);
    settleLater(position, kReleaseSeconds);
}

void TableViewCircle::settleLater(int position, float delay) {
    // A newer target replaces the one that waits, so an older glide can't settle on its own page
    // afterwards.
    stopActionByTag(kSettleAction);
    const ActionPtr later =
        actions::sequence({actions::delay(delay), actions::call([this, position] { settle(position); })});
    later->tag = kSettleAction;
    runAction(later);
}

void TableViewCircle::settle(int position) {
    phase_ = Phase::Idle;
    if (items_ > 1) {
        // A copy looks like its real page, so this jump isn't seen: with 3 items, position 4
        // becomes 1 and position 0 becomes 3.
        if (position == 0 || position == items_ + 1) position = position == 0 ? items_ : 1;
        getContainer()->stopAllActions();
        setContentOffset(offsetOf(position));
    }
    shown_ = position;
    // Told last, when phase, offset and `shown_` are final, so the call-back may start another
    // step.
    if (moved_) moved_(cellAtIndex(position), itemAt(position));
}

void TableViewCircle::moveNextCell(int cellIndex, bool isAnim) {
    if (items_ <= 1) return;
    // Item numbers are one below positions. With 3 items, -1 gives the copy at 0 and 3 the copy at
    // 4, from where `settle` goes on to the real page.
    const int position = std::clamp(cellIndex + 1, 0, items_ + 1);
    if (isAnim) {
        stopActionByTag(kSettleAction);
        setContentOffset(offsetOf(position));
        settle(position);
        return;
    }
    // This also takes the pages from a finger that holds them, since its further moves need the
    // Pressed phase.
    phase_ = Phase::Settling;
    setContentOffsetInDuration(offsetOf(position), kStepSeconds);
    settleLater(position, kStepSeconds);
}

void TableViewCircle::tap(Vec2 world) {
    TableViewCell* cell = cellAtIndex(shown_);
    if (!touched_ || !cell) return;
    const Vec2 at = cell->convertToNodeSpace(world);
    // A page may be smaller than the view, so a tap beside it is ignored.
    if (Rect{0, 0, pageSize_.width, pageSize_.height}.contains(at)) touched_(*cell, itemAt(shown_));
}
