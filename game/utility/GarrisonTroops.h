// The opened part of a garrison's row: a player's dragon, hero and soldiers, two to a line.
#pragma once

#include "game/utility/DeviceSize.h"
#include "game/utility/StationedTroops.h"

class Node;

inline float garrisonLine() { return sized(120, 220); }

/// Adds them below the node's origin.
void addGarrisonTroops(Node& to, const StationedTroops& troops);
