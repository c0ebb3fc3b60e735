/*
 * Timers for nodes and for other objects, tests for taps, and a correction for scrolled lists.
 * Node timers are actions run by the node itself; the others are entries of the director's
 * scheduler, which watch their owner through a weak pointer.
 */
#include "CommonLib/NodeHelpers.h"

#include <cmath>

#include "Editor/CustomUtility.h"
#include "engine/Director.h"
#include "engine/ScrollView.h"

namespace {

// Shared by all per-frame functions, so that `unscheduleUpdate` can find the action on a node
// without a stored handle.
constexpr int kUpdateTag = -8571;

class EveryFrame : public Action {
public:
    explicit EveryFrame(std::function<void(float)> function) : function_(std::move(function)) { tag = kUpdateTag; }
    void start(Node&) override {}
    float step(Node&, float dt) override {
        function_(dt);
        // The same answer each frame keeps the action running until it is stopped.
        return -1;
    }

private:
    std::function<void(float)> function_;
};

}  // namespace

ActionPtr performWithDelay(Node* node, std::function<void()> callback, float delay) {
    return node->runAction(actions::sequence({actions::delay(delay), actions::call(std::move(callback))}));
}

ActionPtr schedule(Node* node, std::function<void()> callback, float delay) {
    return node->runAction(
        actions::repeatForever(actions::sequence({actions::delay(delay), actions::call(std::move(callback))})));
}

void scheduleUpdate(Node* node, std::function<void(float)> function) {
    if (!node) return;
    // Stops the earlier function first, as both would carry the same tag.
    unscheduleUpdate(node);
    node->runAction(std::make_shared<EveryFrame>(std::move(function)));
}

void unscheduleUpdate(Node* node) {
    if (node) node->stopActionByTag(kUpdateTag);
}

int scheduleScriptFunc(const Object* owner, std::function<void()> function, float interval) {
    // Tells a timer that was given no owner, which runs until stopped, from one whose owner has
    // died: the weak pointer locks to null in both cases.
    const bool owned = owner != nullptr;
    const auto life = owned ? owner->weak_from_this() : std::weak_ptr<const Object>();
    // The call needs its own id to stop itself, but the id is known only once `schedule` returns.
    // Both sides therefore share this integer.
    const auto entry = std::make_shared<int>(0);
    *entry = Director::getInstance().scheduler().schedule(
        [=, function = std::move(function)](float) {
            // Also keeps the owner alive while the function runs.
            const auto alive = life.lock();
            if (owned && !alive) {
                unscheduleScriptFunc(*entry);
            } else {
                function();
            }
        },
        interval);
    return *entry;
}

void unscheduleScriptFunc(int entryId) {
    if (entryId != 0) Director::getInstance().scheduler().unschedule(entryId);
}

bool isTouchInside(const Node* node, float x, float y) {
    return node && node->getParent() && node->isPointInside({x, y});
}

bool isTouchTriggered(float x, float y, Vec2 start, float distance) {
    // Each axis counts by itself: from (100, 100) with a distance of 18, (118, 82) is still a tap
    // and (119, 100) is not.
    return std::abs(x - start.x) <= distance && std::abs(y - start.y) <= distance;
}

bool isTouchTriggered(float, float y, float startY, float distance) { return std::abs(y - startY) <= distance; }

void checkTableViewOffsetRange(ScrollView* list) {
    if (!list) return;
    const Vec2 offset = list->limited(list->getContentOffset());
    // A list within its limits is left untouched.
    if (offset != list->getContentOffset()) list->setContentOffset(offset);
}

void fitMarqueeStyle(Node* marquee) { CustomUtility::FitMarqueeStyle(marquee); }
