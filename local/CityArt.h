// The look of the city: ground, streets, houses and the castle, from plain shapes.
#pragma once

#include <string>

#include "engine/Node.h"

namespace cityArt {

/// The middle of the main castle, in city coordinates.
constexpr Vec2 kCastle{560, 1000};

void build(Node& layer);
/// The castle in the colours of a skin's picture; without one as it always was.
void dressCastle(Node& layer, const std::string& skin);

}  // namespace cityArt
