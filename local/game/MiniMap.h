// The map of the land around the player's city: where it stands, the throne and the events. A tap moves the world map there.
#pragma once

class LocalHost;
class WorldMap;

void showMiniMap(LocalHost& host, WorldMap& map);
