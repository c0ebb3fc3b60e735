// What comes or changes under a finger: a tap there was meant for what stood there before, and presses nothing.
#pragma once

#include "engine/Geometry.h"
#include "engine/Node.h"

namespace underFinger {

/// `node` shows something else now, and no finger did that: a button that was free has a price. For the moment that it takes
/// to see it, taps on it don't count.
void changedByItself(Node& node);
/// The player has seen what is there now: the next tap is meant for it.
void looked();

// For the dispatcher of touches.

/// `node` or what holds it.
bool hasJustChanged(const Node& node);
/// Notes what a tap at `at` is about to press.
void tapped(const Node& node, const NodePtr& screen, Vec2 at);
/// The second half of a double tap, and the first one has brought this: another screen, another button, or a button or
/// row with other words. Figures may change, so that what is pressed again and again stays as quick as the finger.
bool hasJustCome(const Node& node, const NodePtr& screen, Vec2 at);

}  // namespace underFinger
