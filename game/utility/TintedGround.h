// The ground of pages that have a colour each: strips of one pale picture, tinted.
#pragma once

#include "engine/Node.h"

/// Fills `ground` from its top to its foot.
void showTintedGround(Node& ground, Color3 tint);
