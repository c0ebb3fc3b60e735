// Pictures cut to a shape of their own: round heads, rings that fill.
#pragma once

#include <functional>

#include "engine/Texture.h"

/// A copy of a frame that keeps of each place the share (0 to 1) that `kept` tells; it gets points from the middle, up is
/// more.
SpriteFramePtr cutOut(const SpriteFrame& frame, const std::function<float(Vec2)>& kept);
/// Its middle, as far as `radius` goes.
SpriteFramePtr cutRound(const SpriteFrame& frame, float radius);
