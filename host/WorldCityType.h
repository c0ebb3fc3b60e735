// What can stand on a tile of the world map.
#pragma once

enum class WorldCityType : int {
    PlayerCity = 1,
    Resource = 3,
    Ruins = 6,
    Throne = 10,
    Trebuchet = 12,
    AllianceFortress = 14,
    AllianceResource = 18,
    AllianceTower = 20,
    AllianceWarehouse = 21,
    Barbarian = 44,
    Tile_allianceArea = 45,
    tile_flagsbuilding = 46,
    tile_Cannon = 47,
    KingdomMiracle = 50,
};
