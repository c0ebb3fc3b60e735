// Timed changes that run on a node: build them with the functions of `actions`, start them with Node::runAction.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/Geometry.h"

class Node;

/// One running change. A started action belongs to its node and ends with it.
class Action {
public:
    virtual ~Action() = default;

    /// Called when the action starts (again, for a repeated one).
    virtual void start(Node& target) = 0;
    /// Advances by `dt` seconds; answers the time left over once it is done, and a negative number while it runs.
    virtual float step(Node& target, float dt) = 0;

    int tag = -1;
    bool stopped = false;
};

using ActionPtr = std::shared_ptr<Action>;

namespace actions {

ActionPtr moveTo(float seconds, Vec2 position);
ActionPtr moveBy(float seconds, Vec2 delta);
ActionPtr scaleTo(float seconds, float scaleX, float scaleY);
inline ActionPtr scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
ActionPtr rotateTo(float seconds, float degrees);
ActionPtr rotateBy(float seconds, float degrees);
ActionPtr fadeTo(float seconds, std::uint8_t opacity);
inline ActionPtr fadeIn(float seconds) { return fadeTo(seconds, 255); }
inline ActionPtr fadeOut(float seconds) { return fadeTo(seconds, 0); }
ActionPtr tintTo(float seconds, Color3 color);
ActionPtr delay(float seconds);
ActionPtr call(std::function<void()> function);
ActionPtr hide();
ActionPtr place(Vec2 position);
ActionPtr removeSelf();

ActionPtr sequence(std::vector<ActionPtr> steps);
ActionPtr spawn(std::vector<ActionPtr> together);
ActionPtr repeat(ActionPtr inner, int times);
ActionPtr repeatForever(ActionPtr inner);

/// Eased forms take the timing of `inner` and bend it; `rate` 2 is the usual strength.
ActionPtr easeIn(ActionPtr inner, float rate = 2);
ActionPtr easeOut(ActionPtr inner, float rate = 2);
ActionPtr easeInOut(ActionPtr inner, float rate = 2);

}  // namespace actions
