// Lets a node tremble: a picture that is hit, a screen on which something heavy falls.
#pragma once

#include "engine/Action.h"

namespace actions {

/// Up to `strength` points to each side, less and less. The node ends where it began; one that is stopped before stays
/// askew.
ActionPtr shake(float seconds, Vec2 strength);

}  // namespace actions
