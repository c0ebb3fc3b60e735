// The scene's building block: a place with children, a size, a look, timers, actions and touches.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

class Canvas;
class Node;

using NodePtr = std::shared_ptr<Node>;

/// One finger, in world coordinates (points from the window's bottom left).
struct Touch {
    int id = 0;
    Vec2 start;
    Vec2 location;
    Vec2 previous;
    /// Claimed by a node inside the one that is asked: a button in a list.
    bool taken = false;
    /// The finger went further than one trembles.
    bool dragged = false;
    /// How far from the press it has been at most, in points.
    float strayed = 0;

    /// From the press to where the finger is.
    Vec2 way() const { return location - start; }
    bool isWithin(float points) const;
    /// It has never been further away: one that comes back is a drag all the same.
    bool stayedWithin(float points) const { return strayed <= points; }
    /// How far one trembles, in points.
    static float tremble();
    /// Many rows take a finger for scrolling once its squared distance exceeds 200.
    static constexpr float kScrolls = 14.142F;
};

/// What a node is drawn with: its world transform and the colour and opacity that cascade from its parents.
struct Paint {
    Transform transform;
    Color4 color;
};

constexpr int kNoTag = -1;

class Node : public Object {
public:
    Node();
    ~Node() override;

    static NodePtr create() { return std::make_shared<Node>(); }

    // Tree. A parent owns its children; a removed child stays valid until the end of the frame.
    void addChild(NodePtr child, int zOrder);
    void addChild(NodePtr child) { addChild(std::move(child), 0); }
    void addChild(NodePtr child, int zOrder, int tag);
    void removeFromParent();
    void removeChild(Node* child);
    void removeChildByTag(int tag);
    void removeAllChildren();
    /// Takes a child out for later use: its actions, timers and registrations stay with it.
    NodePtr takeChild(Node* child);
    Node* getParent() const { return parent_; }
    /// In drawing order (by z-order, then by age).
    const std::vector<NodePtr>& getChildren() const;
    Node* getChildByTag(int tag) const;
    /// The first node of that name below this one, or nothing.
    Node* findByName(std::string_view name) const;

    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int getZOrder() const { return zOrder_; }
    void setZOrder(int zOrder);
    /// The member name that the layout gave, such as "m_titleLabel"; empty for nodes made by code.
    std::string_view getName() const { return name_; }
    void setName(std::string_view name);

    // Place. The origin is the bottom left of the parent.
    Vec2 getPosition() const { return position_; }
    void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2{x, y}); }
    float getPositionX() const { return position_.x; }
    float getPositionY() const { return position_.y; }
    void setPositionX(float x) { setPosition(Vec2{x, position_.y}); }
    void setPositionY(float y) { setPosition(Vec2{position_.x, y}); }
    Vec2 getAnchorPoint() const { return anchor_; }
    void setAnchorPoint(Vec2 anchor);
    void setAnchorPoint(float x, float y) { setAnchorPoint(Vec2{x, y}); }
    /// Layers and popups are placed by their bottom left corner whatever their anchor; scaling still turns around it.
    void setIgnoreAnchorPointForPosition(bool ignore);
    Size getContentSize() const {
        if (unmeasured_) measureNow();
        return size_;
    }
    virtual void setContentSize(Size size);
    void setContentSize(float width, float height) { setContentSize(Size{width, height}); }
    float getScale() const { return scaleX_; }
    float getScaleX() const { return scaleX_; }
    float getScaleY() const { return scaleY_; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float scaleX, float scaleY);
    void setScaleX(float scaleX) { setScale(scaleX, scaleY_); }
    void setScaleY(float scaleY) { setScale(scaleX_, scaleY); }
    float getRotation() const { return rotation_; }
    /// Clockwise, in degrees.
    void setRotation(float degrees);
    /// Leans the node: its right side rises by that many degrees, its upright lines stay upright.
    void setSkewY(float degrees);

    /// The node's rectangle in its parent's coordinates.
    Rect getBoundingBox() const;
    const Transform& nodeToParent() const;
    Transform nodeToWorld() const;
    Vec2 convertToNodeSpace(Vec2 world) const { return nodeToWorld().inverse().apply(world); }
    Vec2 convertToWorldSpace(Vec2 local) const { return nodeToWorld().apply(local); }

    // Look. Colour and opacity cascade to the children.
    bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    /// Visible itself and in a chain of visible parents up to the scene.
    bool isShown() const;
    virtual Color3 getColor() const { return color_; }
    virtual void setColor(Color3 color) { color_ = color; }
    std::uint8_t getOpacity() const { return opacity_; }
    virtual void setOpacity(std::uint8_t opacity) { opacity_ = opacity; }
    /// Children are drawn and touched only inside this node's rectangle.
    void setClipping(bool clipping) { clipping_ = clipping; }

    // Life in the scene. Override these; call nothing of the base class.
    virtual void onEnter() {}
    virtual void onExit() {}
    virtual void onCleanup() {}
    /// Part of the scene that is on the window.
    bool isRunning() const { return running_; }

    // Actions and timers. They run while the node is in the scene and end with it.
    ActionPtr runAction(ActionPtr action);
    void stopAction(const ActionPtr& action);
    void stopActionByTag(int tag);
    void stopAllActions();
    int getNumberOfRunningActions() const;
    /// Calls `function` every `interval` seconds (0: every frame) with the seconds since the last call.
    int schedule(std::function<void(float)> function, float interval = 0);
    int scheduleOnce(std::function<void()> function, float delay);
    /// For `onEnter`, which runs again whenever a covered screen comes back: ends when the node leaves the scene.
    int scheduleInScene(std::function<void(float)> function, float interval = 0);
    /// Runs `function` once, when the node next leaves the scene: how whatever `onEnter` starts can end by itself.
    void atExit(std::function<void()> function);
    void unschedule(int timer);
    void unscheduleAll();
    /// Keeps `token` until the node is cleaned up: how observers and other registrations end with their node.
    void keep(std::shared_ptr<void> token);

    // Touch. Override the phases and switch touch on. A press that onTouchBegan claims keeps coming to this node.
    void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const;
    /// A lower number is asked first; equal ones from the front of the picture to the back.
    void setTouchPriority(int priority);
    int getTouchPriority() const;
    /// A claimed touch of a swallowing node reaches nobody behind it. True unless set otherwise.
    void setSwallowsTouches(bool swallows);
    bool getSwallowsTouches() const;
    /// Also offered the touches that a node inside it claims, as a scroll view must be. It takes such a touch over
    /// with `Director::getInstance().touches().takeOver(touch.id, *this)`, which cancels it for the others.
    void setFollowsChildTouches(bool follows);
    virtual bool onTouchBegan(float x, float y);
    virtual void onTouchMoved(float x, float y);
    virtual void onTouchEnded(float x, float y);
    /// Another node took the touch over (a list that scrolls): what looks pressed rests.
    virtual void onTouchCancelled(float, float) {}
    /// After `onTouchEnded`, when `isTap`: the place for what a tap does. A list that scrolls a little doesn't prevent it.
    virtual void onTap(float, float) {}
    /// The finger is let go where it pressed. Who allows more than a tremble says so here.
    virtual bool isTap(const Touch& touch) const { return touch.isWithin(Touch::tremble()); }
    /// The same phases with the finger that makes them, for nodes that follow several.
    virtual bool touchBegan(const Touch& touch) { return onTouchBegan(touch.location.x, touch.location.y); }
    virtual void touchMoved(const Touch& touch) { onTouchMoved(touch.location.x, touch.location.y); }
    virtual void touchEnded(const Touch& touch);
    virtual void touchCancelled(const Touch& touch) { onTouchCancelled(touch.location.x, touch.location.y); }
    /// The window lost the finger: a release, except for controls.
    virtual void touchLost(const Touch& touch) { touchEnded(touch); }
    /// True when the point lies on this node's rectangle, and inside every clipping parent.
    bool isPointInside(Vec2 world) const;

    // Used by the engine.
    void visit(Canvas& canvas, const Paint& parent);
    void enterScene();
    void exitScene();
    void cleanup();

protected:
    /// Draws the node itself; children follow by themselves. The area is (0, 0) to the content size.
    virtual void draw(Canvas&, const Paint&) {}
    /// Called before the node and its children are drawn: the place for work that is due once a frame.
    virtual void prepare() {}
    /// For nodes whose size follows from what they show: call it when that changed, and answer the size in `measure`.
    void invalidateSize() {
        unmeasured_ = true;
        transformDirty_ = true;
    }
    virtual Size measure() const { return size_; }

private:
    friend class Director;
    friend class TouchDispatcher;
    struct Extras;
    Extras& extras();
    bool followsChildTouches() const;
    void sortChildren() const;
    void measureNow() const;
    void tick(float dt);
    void startTicking();
    bool stopsTicking();

    Node* parent_ = nullptr;
    mutable std::vector<NodePtr> children_;
    std::unique_ptr<Extras> extras_;
    std::string_view name_;
    Vec2 position_;
    Vec2 anchor_;
    mutable Size size_;
    float scaleX_ = 1;
    float scaleY_ = 1;
    float rotation_ = 0;
    float skewY_ = 0;
    int tag_ = kNoTag;
    int zOrder_ = 0;
    mutable Transform local_;
    Color3 color_;
    std::uint8_t opacity_ = 255;
    bool visible_ = true;
    bool running_ = false;
    bool clipping_ = false;
    bool ignoreAnchor_ = false;
    mutable bool transformDirty_ = false;
    mutable bool childrenDirty_ = false;
    mutable bool unmeasured_ = false;
};

/// A node that fills the window and is placed by its bottom left corner.
class Layer : public Node {
public:
    Layer();
    static std::shared_ptr<Layer> create() { return std::make_shared<Layer>(); }
};

/// A rectangle of one colour. The colour is its own, not its children's; its opacity fades them with it.
class LayerColor : public Layer {
public:
    explicit LayerColor(Color4 color, Size size);
    static std::shared_ptr<LayerColor> create(Color4 color, Size size) {
        return std::make_shared<LayerColor>(color, size);
    }
    static std::shared_ptr<LayerColor> create(Color4 color);

    Color3 getColor() const override { return {fill_.r, fill_.g, fill_.b}; }
    void setColor(Color3 color) override { fill_ = {color.r, color.g, color.b, fill_.a}; }
    void setOpacity(std::uint8_t opacity) override;

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    Color4 fill_;
};

/// An area that hands its touches to functions: for screens that need a touch area beside their own.
class TouchLayer : public Layer {
public:
    static std::shared_ptr<TouchLayer> create(Size size);

    std::function<bool(Vec2)> began;
    std::function<void(Vec2)> tapped;

    bool onTouchBegan(float x, float y) override { return began && began({x, y}); }
    void onTap(float x, float y) override {
        if (tapped) tapped({x, y});
    }
};
