// The look of the city: ground, streets, houses and the castle.
#pragma once

#include <string>

#include "engine/Node.h"

namespace cityArt {

/// The middle of the main castle, in city coordinates.
constexpr Vec2 kCastle{560, 1000};

void build(Node& layer);
/// A house that stands on the node's origin, some 130 wide without its eaves.
void addHouse(Node& to, Color3 roof);
/// The castle in the colours of a skin's picture; without one in those of the player's civilization.
void dressCastle(Node& layer, const std::string& skin, int civilization = 0);

}  // namespace cityArt
