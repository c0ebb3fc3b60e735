/*
 * Follows each finger from press to release. A press is offered to the visible nodes that take
 * touches, front to back, and those whose touchBegan() returns true become its claimers; moves,
 * ends and cancels all go through tell(), which passes them on. Handlers may change the scene or
 * the held touches while they run, so the loops work on copies and look entries up again. A
 * claimer can take a touch over from the others, and a release can turn into a cancel when the
 * screen has changed under the finger.
 */
#include "engine/TouchDispatcher.h"

#include <algorithm>
#include <cmath>

#include "engine/Director.h"
#include "engine/FollowsDrags.h"
#include "engine/UnderFinger.h"

/// The outermost node around this one that takes touches: a popup, or a part of the main screen.
NodePtr TouchDispatcher::screenOf(Node& node) {
    Node* screen = &node;
    for (Node* above = node.parent_; above; above = above->parent_) {
        if (above->isTouchEnabled()) screen = above;
    }
    return ref(screen);
}

// Collects in drawing order: children with a negative zOrder_, the node, then its other children,
// which requires the children to be sorted. Reversed, the front comes first: A (-1) and B (0) in P
// give A, P, B, then B, P, A. The stable sort puts lower priorities first and keeps that order
// among equals. Apart from clipping, the location isn't checked here; touchBegan() decides.
std::vector<NodePtr> TouchDispatcher::nodesAt(Vec2 location) {
    std::vector<NodePtr> candidates;
    const auto collect = [&](const auto& self, Node& node) -> void {
        if (!node.visible_) return;
        const Size size = node.getContentSize();
        if (node.clipping_ && !Rect{0, 0, size.width, size.height}.contains(node.convertToNodeSpace(location))) return;
        const std::vector<NodePtr>& children = node.getChildren();
        std::size_t next = 0;
        for (; next < children.size() && children[next]->zOrder_ < 0; ++next) self(self, *children[next]);
        if (node.isTouchEnabled()) candidates.push_back(ref(&node));
        for (; next < children.size(); ++next) self(self, *children[next]);
    };
    const Director& director = Director::getInstance();
    if (director.getScene()) collect(collect, *director.getScene());
    std::reverse(candidates.begin(), candidates.end());
    std::stable_sort(candidates.begin(), candidates.end(),
                     [](const NodePtr& a, const NodePtr& b) { return a->getTouchPriority() < b->getTouchPriority(); });
    return candidates;
}

void TouchDispatcher::began(int id, Vec2 location) {
    // A second press with the same id ends the first one properly, so its claimers aren't left
    // waiting.
    if (held_.contains(id)) cancelled(id, location);
    touchedAt_ = Director::getInstance().now();
    const std::vector<NodePtr> candidates = nodesAt(location);
    if (candidates.empty()) return;

    Touch touch{id, location, location, location};
    Held& press = held_[id] = {touch, {}};
    // Noted before any handler runs, since a handler may open or close a screen;
    // isMeantForAnother() compares with this.
    for (const NodePtr& candidate : candidates) press.screens.push_back(screenOf(*candidate));
    NodePtr swallower;
    for (const NodePtr& candidate : candidates) {
        Node& node = *candidate;
        if (!node.running_ || !node.isTouchEnabled()) continue;
        // Once a node has swallowed the press, only its ancestors that follow child touches are
        // still asked, such as a list around a button.
        if (swallower) {
            const Node* above = swallower->parent_;
            while (above && above != &node) above = above->parent_;
            if (!above || !node.followsChildTouches()) continue;
        }
        if (!node.touchBegan(touch)) continue;
        // touchBegan() may have cancelled this touch or changed the map, so the entry is looked up
        // anew.
        const auto held = held_.find(id);
        if (held == held_.end()) return;
        if (node.running_) held->second.claimers.push_back(candidate);
        if (swallower || !node.getSwallowsTouches()) continue;
        swallower = candidate;
        // Marks the local copy that the ancestors get; the stored touch stays as it was.
        touch.taken = true;
    }
}

void TouchDispatcher::tell(int id, Vec2 location, Phase phase) {
    const auto found = held_.find(id);
    if (found == held_.end()) return;
    Touch& touch = found->second.touch;
    touch.previous = touch.location;
    touch.location = location;
    // The farthest distance so far: a finger that goes out and comes back has still strayed.
    touch.strayed = std::max(touch.strayed, std::hypot(touch.way().x, touch.way().y));
    touch.dragged = !touch.stayedWithin(Touch::tremble());
    const Held held = found->second;
    // Erased before the claimers are told, so that their handlers find the touch already over;
    // cancelAll() also needs this to come to an end.
    if (phase != &Node::touchMoved) held_.erase(found);
    for (const std::weak_ptr<Node>& claimer : held.claimers) {
        const NodePtr node = claimer.lock();
        if (!node || !node->running_) continue;
        // A claimer that was told before may have taken the touch over.
        if (phase == &Node::touchMoved) {
            const auto now = held_.find(id);
            if (now == held_.end()) return;
            const auto& left = now->second.claimers;
            if (std::none_of(left.begin(), left.end(), [&](const auto& other) { return other.lock() == node; }))
                continue;
        }
        (node.get()->*phase)(held.touch);
    }
    if (phase != &Node::touchEnded) return;
    // Those who lost the touch to another node still get their tap if they accept the dragged
    // touch as one.
    for (const std::weak_ptr<Node>& claimer : held.lost) {
        const NodePtr node = claimer.lock();
        if (node && node->running_ && held.touch.dragged && node->isTap(held.touch))
            node->onTap(location.x, location.y);
    }
}

void TouchDispatcher::moved(int id, Vec2 location) { tell(id, location, &Node::touchMoved); }
void TouchDispatcher::ended(int id, Vec2 location) {
    const auto found = held_.find(id);
    if (found == held_.end()) return;
    const NodePtr front = found->second.claimers.empty() ? nullptr : found->second.claimers.front().lock();
    if (front && isMeantForAnother(found->second, *front, location)) return cancelled(id, location);
    // Done before the node hears of the end, as its handler may change what lies there.
    if (front && isTap(found->second, location)) underFinger::tapped(*front, screenOf(*front), location);
    touchedAt_ = Director::getInstance().now();
    tell(id, location, &Node::touchEnded);
}

bool TouchDispatcher::isTap(const Held& held, Vec2 location) {
    // `dragged` dates from the last move, so the place of release is tested as well, on a copy.
    Touch touch = held.touch;
    touch.location = location;
    return !touch.dragged && touch.isWithin(Touch::tremble());
}

/// The finger didn't mean what it is let go on: that has just changed or come, or a screen has opened above it.
bool TouchDispatcher::isMeantForAnother(const Held& held, Node& front, Vec2 location) {
    if (isTap(held, location) &&
        (underFinger::hasJustChanged(front) || underFinger::hasJustCome(front, screenOf(front), location)))
        return true;
    // Looks where the finger came down, not where it left. If the press noted only screen M and
    // popup P now lies in front, P isn't among them and the release is cancelled, even after a
    // drag.
    const std::vector<NodePtr> above = nodesAt(held.touch.start);
    return !above.empty() &&
           std::ranges::none_of(held.screens, [screen = screenOf(*above.front())](const auto& before) {
               return before.lock() == screen;
           });
}

// The time was copied from now(), so comparing exactly works: true until the clock moves on.
bool TouchDispatcher::isTouched() const { return touchedAt_ == Director::getInstance().now(); }

void TouchDispatcher::cancelled(int id, Vec2 location) { tell(id, location, &Node::touchCancelled); }

void TouchDispatcher::cancelAll() {
    while (!held_.empty()) tell(held_.begin()->first, held_.begin()->second.touch.location, &Node::touchLost);
}

void TouchDispatcher::takeOver(int id, Node& node) {
    const auto found = held_.find(id);
    if (found == held_.end()) return;
    const Touch touch = found->second.touch;
    const std::vector<NodePtr> before = claimers(id);
    // The new owner comes first, which makes it the front in ended(). With claimers A, F, B, where
    // F follows drags, a takeover by B leaves B, F as claimers and A in `lost`.
    found->second.claimers = {ref(&node)};
    const auto follows = [](const NodePtr& other) { return dynamic_cast<const FollowsDrags*>(other.get()); };
    for (const NodePtr& other : before) {
        if (other.get() != &node) (follows(other) ? found->second.claimers : found->second.lost).push_back(other);
    }
    // Told only after the lists are settled, because touchCancelled() may call back into this
    // class.
    for (const NodePtr& other : before) {
        if (other.get() == &node || !other->running_ || follows(other)) continue;
        other->touchCancelled(touch);
    }
}

std::vector<NodePtr> TouchDispatcher::claimers(int id) const {
    std::vector<NodePtr> nodes;
    if (const auto held = held_.find(id); held != held_.end()) {
        for (const auto& claimer : held->second.claimers) {
            if (NodePtr node = claimer.lock()) nodes.push_back(std::move(node));
        }
    }
    return nodes;
}

// `lost` isn't searched: tell() passes over nodes that are gone or not running.
void TouchDispatcher::forget(Node& node) {
    for (auto& [id, held] : held_) {
        std::erase_if(held.claimers, [&](const std::weak_ptr<Node>& claimer) { return claimer.lock().get() == &node; });
    }
}
