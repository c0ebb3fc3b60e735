// The picture of a fortress on the world map.
#pragma once

#include "host/Value.h"

/// Draws the fortress of a tile, if there is one, and answers its node.
Array addCivFortressUnders(int cityIndex);
