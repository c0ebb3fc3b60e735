/*
 * Keeps a tree of nodes in which parents own their children by shared pointers and children point
 * back by raw ones. Entering a scene sets running_ from the top down, and only running nodes join
 * the Director's list for ticking; cleanup drops timers, actions and kept tokens. Transforms and
 * the order of children are worked out late, behind dirty flags, when drawing or a query needs
 * them. Entering, leaving, cleanup and tick may run code that changes the tree, so they loop over
 * copies of their lists.
 */
#include "engine/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <unordered_set>
#include <utility>

#include "engine/Canvas.h"
#include "engine/Director.h"

namespace {

// Names come from layouts and are few: each is stored once and viewed by every node that bears it.
std::string_view interned(std::string_view name) {
    if (name.empty()) return {};
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    static std::unordered_set<std::string, Hash, std::equal_to<>> names;
    auto found = names.find(name);
    if (found == names.end()) found = names.emplace(name).first;
    // The view stays valid because a set's strings do not move when it grows, and nothing is
    // erased from this one.
    return *found;
}

// Multiplies two shares of 255, rounded to the nearest: 128 and 128 give (16384 + 127) / 255 = 64,
// and 255 leaves the other value as it is.
std::uint8_t times(std::uint8_t a, std::uint8_t b) { return static_cast<std::uint8_t>((a * b + 127) / 255); }

}  // namespace

/// What only some nodes need: kept apart so that the others stay small.
struct Node::Extras {
    struct Timer {
        // Counts from 1; 0 marks a timer that was cancelled while tick may still hold it in its
        // copy.
        int id;
        float interval;
        float elapsed;
        bool once;
        std::function<void(float)> function;
    };

    std::vector<ActionPtr> actions;
    std::vector<std::shared_ptr<Timer>> timers;
    std::vector<std::shared_ptr<void>> kept;
    std::vector<std::function<void()>> atExit;
    int lastTimer = 0;
    // True while the node stands in the Director's ticking_ list, so that it is not entered twice.
    bool ticking = false;
    bool touchEnabled = false;
    bool swallowsTouches = true;
    bool followsChildTouches = false;
    int touchPriority = 0;
};

Node::Node() = default;

Node::~Node() {
    if (extras_ && extras_->ticking) {
        auto& ticking = Director::getInstance().ticking_;
        // The entry becomes null instead of being erased, so the others keep their places; whoever
        // walks the list has to skip nulls.
        std::replace(ticking.begin(), ticking.end(), this, static_cast<Node*>(nullptr));
    }
    // A child that somebody else still holds outlives this node and must not point to it.
    for (const NodePtr& child : children_) child->parent_ = nullptr;
}

Node::Extras& Node::extras() {
    if (!extras_) extras_ = std::make_unique<Extras>();
    return *extras_;
}

void Node::addChild(NodePtr child, int zOrder) {
    if (!child || child.get() == this) return;
    // A move from another parent leaves the scene but skips cleanup, so the child's timers and
    // actions go with it.
    if (child->parent_) child->parent_->takeChild(child.get());
    Node* added = child.get();
    added->parent_ = this;
    added->zOrder_ = zOrder;
    // Only a child that belongs before the last one calls for sorting: after 0 and 5, a 3 sets the
    // flag, while a 7 would not.
    childrenDirty_ = childrenDirty_ || (!children_.empty() && children_.back()->zOrder_ > zOrder);
    children_.push_back(std::move(child));
    if (running_) added->enterScene();
}

void Node::addChild(NodePtr child, int zOrder, int tag) {
    if (child) child->tag_ = tag;
    addChild(std::move(child), zOrder);
}

void Node::removeFromParent() {
    if (parent_) parent_->removeChild(this);
}

void Node::removeChild(Node* child) {
    const NodePtr taken = takeChild(child);
    if (!taken) return;
    taken->cleanup();
    // A node may be removing itself from within its own method, so the reference is passed on to
    // the Director rather than simply dropped here.
    Director::getInstance().releaseLater(taken);
}

// Takes the child out of scene and list without cleanup, and returns the reference that keeps it
// alive. Null means that it was not a child here, or that leaving already removed it.
NodePtr Node::takeChild(Node* child) {
    if (!child || child->parent_ != this) return nullptr;
    const NodePtr held = ref(child);
    // Leaving may remove the child by itself, so it is looked up only afterwards.
    child->exitScene();
    const auto at =
        std::find_if(children_.begin(), children_.end(), [&](const NodePtr& c) { return c.get() == child; });
    if (at == children_.end()) return nullptr;
    children_.erase(at);
    child->parent_ = nullptr;
    return held;
}

void Node::removeChildByTag(int tag) { removeChild(getChildByTag(tag)); }

void Node::removeAllChildren() {
    // removeChild erases from children_, hence the copy. A child that a callback has meanwhile
    // moved elsewhere is left alone, as takeChild checks its parent.
    const std::vector<NodePtr> all = children_;
    for (const NodePtr& child : all) removeChild(child.get());
}

void Node::sortChildren() const {
    if (!childrenDirty_) return;
    childrenDirty_ = false;
    // Stable, so children of equal z-order keep the order in which they stand, and later ones are
    // drawn on top.
    std::stable_sort(children_.begin(), children_.end(),
                     [](const NodePtr& a, const NodePtr& b) { return a->zOrder_ < b->zOrder_; });
}

const std::vector<NodePtr>& Node::getChildren() const {
    sortChildren();
    return children_;
}

Node* Node::getChildByTag(int tag) const {
    for (const NodePtr& child : children_) {
        if (child->tag_ == tag) return child.get();
    }
    return nullptr;
}

Node* Node::findByName(std::string_view name) const {
    for (const NodePtr& child : children_) {
        if (child->name_ == name) return child.get();
    }
    // Direct children were all tried first, so a near match wins over one deeper inside an earlier
    // sibling; from here on the search goes branch by branch.
    for (const NodePtr& child : children_) {
        if (Node* found = child->findByName(name)) return found;
    }
    return nullptr;
}

void Node::setZOrder(int zOrder) {
    if (zOrder_ == zOrder) return;
    zOrder_ = zOrder;
    if (parent_) parent_->childrenDirty_ = true;
}

void Node::setName(std::string_view name) { name_ = interned(name); }

void Node::setPosition(Vec2 position) {
    position_ = position;
    transformDirty_ = true;
}

void Node::setAnchorPoint(Vec2 anchor) {
    anchor_ = anchor;
    transformDirty_ = true;
}

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    ignoreAnchor_ = ignore;
    transformDirty_ = true;
}

void Node::setContentSize(Size size) {
    size_ = size;
    transformDirty_ = true;
}

void Node::measureNow() const {
    // Cleared before measure() so that a call of nodeToParent from there does not measure again.
    // The transform is marked afterwards, since such a call may have cached one with the old size.
    unmeasured_ = false;
    size_ = measure();
    transformDirty_ = true;
}

void Node::setScale(float scaleX, float scaleY) {
    scaleX_ = scaleX;
    scaleY_ = scaleY;
    transformDirty_ = true;
}

void Node::setRotation(float degrees) {
    rotation_ = degrees;
    transformDirty_ = true;
}

void Node::setSkewY(float degrees) {
    skewY_ = degrees;
    transformDirty_ = true;
}

const Transform& Node::nodeToParent() const {
    if (unmeasured_) measureNow();
    if (!transformDirty_) return local_;
    transformDirty_ = false;
    const Vec2 pivot{anchor_.x * size_.width, anchor_.y * size_.height};
    // With the anchor ignored, the position names the unscaled node's origin corner, yet scaling
    // and rotation still turn about the anchor.
    const Vec2 at = ignoreAnchor_ ? position_ + pivot : position_;
    float a = scaleX_, b = 0, c = 0, d = scaleY_;
    if (skewY_ != 0) b = scaleX_ * std::tan(skewY_ * std::numbers::pi_v<float> / 180);
    if (rotation_ != 0) {
        const float angle = -rotation_ * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(angle), sine = std::sin(angle);
        a = cosine * scaleX_ - sine * b;
        // Uses scaleX_ because a has just been overwritten; b still holds the skew at this point,
        // so these two lines cannot change places.
        b = sine * scaleX_ + cosine * b;
        c = -sine * scaleY_;
        d = cosine * scaleY_;
    }
    // The shift puts the pivot exactly on the position: a 100 by 50 node anchored at its middle
    // and placed at (200, 100) gets (150, 75), or (100, 50) at double scale.
    local_ = {a, b, c, d, at.x - (a * pivot.x + c * pivot.y), at.y - (b * pivot.x + d * pivot.y)};
    return local_;
}

Transform Node::nodeToWorld() const {
    Transform result = nodeToParent();
    for (const Node* node = parent_; node; node = node->parent_) result = result.then(node->nodeToParent());
    return result;
}

Rect Node::getBoundingBox() const {
    const Size size = getContentSize();
    return nodeToParent().bounds({0, 0, size.width, size.height});
}

bool Node::isShown() const {
    for (const Node* node = this; node; node = node->parent_) {
        if (!node->visible_) return false;
    }
    return running_;
}

void Node::enterScene() {
    if (running_) return;
    const NodePtr held = ref(this);
    running_ = true;
    if (extras_ && (!extras_->actions.empty() || !extras_->timers.empty())) startTicking();
    onEnter();
    const std::vector<NodePtr> all = children_;
    for (const NodePtr& child : all) {
        if (!running_) return;
        // onEnter or an earlier sibling may have moved this child away. One that was added
        // meanwhile has already entered through addChild.
        if (child->parent_ == this) child->enterScene();
    }
}

void Node::exitScene() {
    if (!running_) return;
    const NodePtr held = ref(this);
    // Cleared first, so that a nested call returns at once and no timer or action goes on.
    // Children leave before this node's own onExit.
    running_ = false;
    const std::vector<NodePtr> all = children_;
    for (const NodePtr& child : all) child->exitScene();
    if (extras_ && extras_->touchEnabled) Director::getInstance().touches().forget(*this);
    onExit();
    if (!extras_) return;
    // The list is emptied before its functions run: each runs for one exit only, and what they
    // register waits for the next.
    const auto due = std::exchange(extras_->atExit, {});
    for (const auto& function : due) function();
}

void Node::cleanup() {
    const NodePtr held = ref(this);
    if (extras_) {
        stopAllActions();
        unscheduleAll();
        // Dropping a token may run code that comes back here.
        const std::vector<std::shared_ptr<void>> kept = std::move(extras_->kept);
        extras_->kept.clear();
    }
    onCleanup();
    const std::vector<NodePtr> all = children_;
    for (const NodePtr& child : all) child->cleanup();
}

void Node::startTicking() {
    // Outside a scene nothing is listed; enterScene calls this again if timers or actions are
    // waiting.
    if (!running_ || extras().ticking) return;
    extras_->ticking = true;
    Director::getInstance().ticking_.push_back(this);
}

/// True, and noted, when nothing is left to do each frame.
bool Node::stopsTicking() {
    // A node that has left the scene stops even with work left, and keeps that work for when it
    // enters again.
    if (running_ && (!extras_->actions.empty() || !extras_->timers.empty())) return false;
    extras_->ticking = false;
    return true;
}

ActionPtr Node::runAction(ActionPtr action) {
    if (!action) return nullptr;
    action->stopped = false;
    // Listed before start, so that an action which is stopped while starting is found and removed.
    extras().actions.push_back(action);
    action->start(*this);
    startTicking();
    return action;
}

void Node::stopAction(const ActionPtr& action) {
    if (!action || !extras_) return;
    auto& all = extras_->actions;
    const auto at = std::find(all.begin(), all.end(), action);
    if (at == all.end()) return;
    // tick walks a copy of the list, and this flag is how it learns to pass over the action.
    action->stopped = true;
    all.erase(at);
}

void Node::stopActionByTag(int tag) {
    if (!extras_) return;
    const std::vector<ActionPtr> all = extras_->actions;
    for (const ActionPtr& action : all) {
        if (action->tag == tag) stopAction(action);
    }
}

void Node::stopAllActions() {
    if (!extras_) return;
    for (const ActionPtr& action : extras_->actions) action->stopped = true;
    extras_->actions.clear();
}

int Node::getNumberOfRunningActions() const { return extras_ ? static_cast<int>(extras_->actions.size()) : 0; }

int Node::schedule(std::function<void(float)> function, float interval) {
    const int id = ++extras().lastTimer;
    extras_->timers.push_back(
        std::make_shared<Extras::Timer>(Extras::Timer{id, interval, 0, false, std::move(function)}));
    startTicking();
    return id;
}

int Node::scheduleOnce(std::function<void()> function, float delay) {
    const int id = schedule([function = std::move(function)](float) { function(); }, delay);
    // Relies on schedule having appended the new timer last.
    extras_->timers.back()->once = true;
    return id;
}

int Node::scheduleInScene(std::function<void(float)> function, float interval) {
    const int id = schedule(std::move(function), interval);
    // Timers from schedule survive leaving the scene and go on after the next entry; this one ends
    // with the exit.
    atExit([this, id] { unschedule(id); });
    return id;
}

void Node::atExit(std::function<void()> function) { extras().atExit.push_back(std::move(function)); }

void Node::unschedule(int timer) {
    if (!extras_) return;
    std::erase_if(extras_->timers, [&](const auto& entry) {
        if (entry->id != timer) return false;
        entry->id = 0;
        return true;
    });
}

void Node::unscheduleAll() {
    if (!extras_) return;
    for (const auto& timer : extras_->timers) timer->id = 0;
    extras_->timers.clear();
}

void Node::keep(std::shared_ptr<void> token) { extras().kept.push_back(std::move(token)); }

void Node::tick(float dt) {
    // A whole number of frames has to make up a second in spite of rounding.
    constexpr float kSlack = 1e-4f;
    const auto timers = extras_->timers;
    for (const auto& timer : timers) {
        timer->elapsed += dt;
        // A long frame is made up for: with an interval of 1 and 2.5 elapsed, the function runs
        // twice and 0.5 stays for later. Cancelling the timer or leaving the scene ends the loop
        // at once.
        while (timer->id != 0 && running_ && timer->elapsed + kSlack >= timer->interval) {
            const float passed = timer->interval > 0 ? timer->interval : timer->elapsed;
            timer->elapsed -= passed;
            // Taken out before the call, so its zeroed id ends the loop; the copied pointer keeps
            // the function alive while it runs.
            if (timer->once) unschedule(timer->id);
            timer->function(passed);
            // An interval of 0 means once a frame with the whole time passed; without the break
            // the condition would hold forever.
            if (timer->interval <= 0) break;
        }
    }
    // Copied only after the timers have run, so an action that a timer starts gets its first step
    // in this same tick.
    const auto actions = extras_->actions;
    for (const ActionPtr& action : actions) {
        if (action->stopped || !running_) continue;
        // A negative result means that the action goes on; zero or more ends it.
        if (action->step(*this, dt) >= 0) stopAction(action);
    }
}

void Node::setTouchEnabled(bool enabled) { extras().touchEnabled = enabled; }
bool Node::isTouchEnabled() const { return extras_ && extras_->touchEnabled; }
void Node::setTouchPriority(int priority) { extras().touchPriority = priority; }
int Node::getTouchPriority() const { return extras_ ? extras_->touchPriority : 0; }
void Node::setSwallowsTouches(bool swallows) { extras().swallowsTouches = swallows; }
// A node without extras answers as the default in Extras does, so both have to change together.
bool Node::getSwallowsTouches() const { return !extras_ || extras_->swallowsTouches; }
void Node::setFollowsChildTouches(bool follows) { extras().followsChildTouches = follows; }
bool Node::followsChildTouches() const { return extras_ && extras_->followsChildTouches; }
bool Node::onTouchBegan(float, float) { return false; }
void Node::onTouchMoved(float, float) {}
void Node::onTouchEnded(float, float) {}

void Node::touchEnded(const Touch& touch) {
    // onTouchEnded may remove the node, which must live until running_ has been read.
    const auto held = ref(this);
    onTouchEnded(touch.location.x, touch.location.y);
    if (running_ && isTap(touch)) onTap(touch.location.x, touch.location.y);
}

bool Touch::isWithin(float points) const { return std::hypot(way().x, way().y) <= points; }

float Touch::tremble() { return Director::getInstance().isTablet() ? 20 : 10; }

bool Node::isPointInside(Vec2 world) const {
    // Nobody hits a flattened node, though every point falls on its origin.
    if (const Transform own = nodeToWorld(); own.a * own.d == own.b * own.c) return false;
    const Size size = getContentSize();
    if (!Rect{0, 0, size.width, size.height}.contains(convertToNodeSpace(world))) return false;
    // What a clipping ancestor cuts off cannot be hit either, so the point has to lie inside each
    // of them, measured in its own space.
    for (const Node* node = parent_; node; node = node->parent_) {
        const Size area = node->getContentSize();
        if (node->clipping_ && !Rect{0, 0, area.width, area.height}.contains(node->convertToNodeSpace(world)))
            return false;
    }
    return true;
}

void Node::visit(Canvas& canvas, const Paint& parent) {
    if (!visible_) return;
    prepare();
    const Paint paint{nodeToParent().then(parent.transform),
                      {times(parent.color.r, color_.r), times(parent.color.g, color_.g),
                       times(parent.color.b, color_.b), times(parent.color.a, opacity_)}};
    // Opacity multiplies down the tree, so nothing below a fully transparent node could show.
    if (paint.color.a == 0) return;

    // Reading size_ directly works because nodeToParent has just measured the node if that was
    // due.
    const Rect area{0, 0, size_.width, size_.height};
    if (clipping_) {
        // Returns before pushClip, so that each push is matched by the popClip at the end.
        if (!canvas.isVisible(paint.transform, area)) return;
        canvas.pushClip(paint.transform.bounds(area));
    }
    sortChildren();
    std::size_t next = 0;
    // Children with a negative z-order lie beneath the node's own drawing, the rest above it; the
    // index carries on from one loop to the other.
    for (; next < children_.size() && children_[next]->zOrder_ < 0; ++next) children_[next]->visit(canvas, paint);
    draw(canvas, paint);
    for (; next < children_.size(); ++next) children_[next]->visit(canvas, paint);
    if (clipping_) canvas.popClip();
}

Layer::Layer() {
    setContentSize(Director::getInstance().getWinSize());
    setAnchorPoint(0.5f, 0.5f);
    // A layer's position is thus its corner, while it scales about its middle.
    setIgnoreAnchorPointForPosition(true);
}

LayerColor::LayerColor(Color4 color, Size size) : fill_(color) { setContentSize(size); }

void LayerColor::setOpacity(std::uint8_t opacity) {
    // One that was made transparent is meant to be seen from now on.
    if (fill_.a == 0) fill_.a = 255;
    Layer::setOpacity(opacity);
}

std::shared_ptr<LayerColor> LayerColor::create(Color4 color) {
    return create(color, Director::getInstance().getWinSize());
}

void LayerColor::draw(Canvas& canvas, const Paint& paint) {
    const Color4 color{times(paint.color.r, fill_.r), times(paint.color.g, fill_.g), times(paint.color.b, fill_.b),
                       times(paint.color.a, fill_.a)};
    canvas.fill(paint.transform, {0, 0, getContentSize().width, getContentSize().height}, color);
}

std::shared_ptr<TouchLayer> TouchLayer::create(Size size) {
    auto layer = std::make_shared<TouchLayer>();
    layer->setContentSize(size);
    layer->setTouchEnabled(true);
    return layer;
}
