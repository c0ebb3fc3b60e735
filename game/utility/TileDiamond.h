// The border of a range on the world map.
#pragma once

#include <string_view>

#include "engine/Node.h"

constexpr float kTileWidth = 256;
constexpr float kTileHeight = 128;
/// Tiles along each side of the world.
constexpr int kWorldTiles = 1201;

/// Frames a diamond of `range` tiles around the node's origin with pieces of `frame`. False when that is missing.
bool addTileDiamond(Node& node, int range, std::string_view frame);
