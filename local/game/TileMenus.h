// What can be done at a tile of the world map.
#pragma once

#include "host/Value.h"

class LocalHost;
class WorldMap;

/// The host's own menu, for tiles that the feature layer has no popup for.
void showTileMenu(LocalHost& host, WorldMap& map, int index, const Dictionary& info);
/// The player's marches, each with the way to call it back.
void listMarches(LocalHost& host);
/// `NewBaseTileLuaInfo`: the popups that features open at their tiles.
void addTilePopups(LocalHost& host, WorldMap& map);
