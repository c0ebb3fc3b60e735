// What the world map shows of the resource battle.
#pragma once

#include "engine/Node.h"
#include "host/Value.h"

/// The popup of a tapped tile, on the map already; nothing when there is no such tile.
NodePtr createNewResBattleTile(int cityIndex);
/// Draws a tile and answers what it added.
Array addNewResBattleUnders(int cityIndex);
