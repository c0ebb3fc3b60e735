#include "engine/UnderFinger.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/Director.h"
#include "engine/Node.h"

namespace {

struct Change {
    std::weak_ptr<Node> node;
    double time = 0;

    bool isRecent() const {
        constexpr double kTimeToSee = 0.5;
        const double now = Director::getInstance().now();
        return now >= time && now < time + kTimeToSee;
    }
};
std::vector<Change> changed;

/// What was tapped last, where, and on which screen.
Change lastTap{{}, -1};
Vec2 lastPlace;
std::weak_ptr<Node> lastScreen;

bool isInside(const Node* node, const Node& other) {
    while (node && node != &other) node = node->getParent();
    return node;
}

/// The outermost node around this one that takes touches: a popup's frame, or a part of the main screen.
Node& screenOf(Node& node) {
    Node* screen = &node;
    for (Node* above = node.getParent(); above; above = above->getParent()) {
        if (above->isTouchEnabled()) screen = above;
    }
    return *screen;
}

/// What was tapped last has closed, or another screen lies over it.
bool isLastGone(const Touch& touch, Node& claimer) {
    if (lastScreen.lock().get() == &screenOf(claimer)) return false;
    const NodePtr last = lastTap.node.lock();
    return !last || !last->isRunning() || !last->isShown() || last->isPointInside(touch.location);
}

}  // namespace

void underFinger::changedByItself(Node& node) {
    std::erase_if(changed, [&](const Change& change) {
        const NodePtr other = change.node.lock();
        return !other || other.get() == &node || !change.isRecent();
    });
    changed.push_back({ref(&node), Director::getInstance().now()});
}

bool underFinger::isMeantForAnother(const Touch& touch, Node& claimer) {
    const Vec2 way = touch.location - lastPlace;
    // No finger taps twice at the same moment: that is a tester, who means each tap.
    const bool isLater = Director::getInstance().now() > lastTap.time;
    const bool isDoubleTap = isLater && lastTap.isRecent() && std::hypot(way.x, way.y) <= 2 * Touch::tremble();
    if (isDoubleTap && isLastGone(touch, claimer)) return true;
    return std::any_of(changed.begin(), changed.end(), [&](const Change& change) {
        const NodePtr node = change.node.lock();
        return node && change.isRecent() && isInside(&claimer, *node);
    });
}

void underFinger::tapped(const Touch& touch, Node& claimer) {
    lastTap = {ref(&claimer), Director::getInstance().now()};
    lastPlace = touch.location;
    lastScreen = ref(&screenOf(claimer));
}

void underFinger::forget() { lastTap = {{}, -1}; }
