// Screens that are read from the right are mirrored as a whole. What stands on them is turned back where it stands, so that
// texts and pictures stay the right way round.
#pragma once

#include "engine/Geometry.h"

namespace mirror {

/// From now on, until the frame is complete or it is switched off.
void turnBack(bool on);
/// True for what is turned back, such as an arrow that should point the other way now.
bool isTurnedBack(const Transform& transform);

}  // namespace mirror
