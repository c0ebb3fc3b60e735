// Items as the forge shows them.
#pragma once

#include "engine/Node.h"

/// Shows an item over the ground of its colour, and nothing else in `node`. 0 empties it.
void showForgeItem(Node& node, int itemId, float size, bool isGray = false);
