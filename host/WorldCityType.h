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
    KingdomAttBuilding = 51,
    KingdomDefBuilding = 52,
    NeutralLand_Resource = 53,
    NeutralLand_Tower = 54,
    DEFENSOR = 55,
    NewResourceBattleTile = 56,
    Civilization_castle = 57,
    /// An object of the feature layer whose kind is the tile's "luaType".
    LuaNewTile = 60,
};
