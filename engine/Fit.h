// Brings a picture to the size of its place, in its own proportions.
#pragma once

#include "engine/Node.h"

/// As large as it goes into the room.
void fitInto(Node& picture, Size room);
inline void fitInto(Node& picture, float side) { fitInto(picture, {side, side}); }
/// As small as it covers all of the room.
void cover(Node& picture, Size room);
