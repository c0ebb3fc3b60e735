// Where "go" buttons lead, and what taps on special items open.
#pragma once

#include "host/Value.h"

/// The target is configured as a pair: the type says what the item id means. An unknown pair leads nowhere,
/// and nothing in the city is reached from another scene.
void jumpToTarget(const Value& goType, const Value& goItemId);
/// Moves the world map to a tile, or opens the map there.
void moveMapToTile(int tileIndex);
/// The same, and closes every popup then.
void goToWorldTile(int tileIndex);
/// The same for a place with "x" and "y".
void goToWorldPoint(const Value& point);
/// Where to look for what a tile stands for: over the whole kingdom when the world map is shown, otherwise at that tile;
/// without one (0) at the player's city.
void lookAroundWorld(int tileIndex);
/// A tap on an item in the bag.
void onStoreBagItemClick(int itemId);
