// How a particle effect is drawn whose art is not there: the words of its name tell flames from a glow or a burst.
#pragma once

#include <string_view>

#include "engine/Canvas.h"
#include "engine/Node.h"

/// `age`: seconds since it began. `area`: of the thing that it marks, around whose middle it is drawn; without one it has
/// a size of its own. It never lies over a text.
void drawEffect(Canvas& canvas, const Paint& paint, std::string_view name, float age, Size area);

/// Whether the words of two effects tell the same.
bool effectsLookAlike(std::string_view a, std::string_view b);

/// A picture around a point, at a share of the paint's opacity.
void drawCentred(Canvas& canvas, const Paint& paint, const Texture& picture, Vec2 at, Size size, float opacity);
