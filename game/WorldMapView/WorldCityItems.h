// What the feature layer adds to the cities of the world map.
#pragma once

#include "host/WorldMapView.h"

/// The host has put a city on the map, or takes it away.
void createCityInLua(const CityInfo& city);
void releaseCityInLua(const CityInfo& city);
/// One more player shares a city's tile: a "+1" rises over it.
void addOverLapPlusLabel(int tileIndex);
