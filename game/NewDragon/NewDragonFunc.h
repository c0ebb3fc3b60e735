// How a dragon is shown.
#pragma once

#include <string>

#include "engine/Node.h"

/// A dragon of a kind as it moves, fitted to a width: a `SkeletonAnimation` or a `ModelNode`; nothing when its art is
/// not there. One that is fond of the player (`friendship` from 0 to 1) turns to him.
NodePtr getDragonTexture(const std::string& baseId, const std::string& actionName, float width, double friendship = 0);
/// What a dragon does by itself, and when it is tapped.
std::string dragonIdleAction(double friendship);
/// Empty when its art is not there.
std::string dragonTouchAction(double friendship);
