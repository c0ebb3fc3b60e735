// Items as the forge shows them.
#pragma once

#include "engine/Node.h"

/// Both show an item and nothing else in `node`; 0 empties it. The first has the ground of the item's colour behind it.
void showForgeItem(Node& node, int itemId, float size, bool isGray = false);
void showForgeIcon(Node& node, int itemId, float size, bool isGray = false);
