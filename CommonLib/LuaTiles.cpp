/*
 * Finds the row for a world map tile and calls the function that its feature gave for opening,
 * drawing or naming it. The host's questions come with a tile index, which is turned into the
 * tile's info first. A tile without a row, or a row without that function, yields an empty result.
 */
#include "CommonLib/LuaTiles.h"

#include <algorithm>

#include "host/WorldMapView.h"

LuaTileTable& LuaTileTable::getInstance() {
    static LuaTileTable table;
    return table;
}

const LuaTile* LuaTileTable::find(const CityInfo& tile) const {
    if (!tile) return nullptr;
    // Tiles of the type `LuaNewTile` share that one city type, and their `luaType` tells them
    // apart.
    const WorldCityType kind = tile.cityType() == WorldCityType::LuaNewTile ? tile.luaType() : tile.cityType();
    const auto found =
        std::find_if(tiles_.begin(), tiles_.end(), [&](const LuaTile& row) { return row.luaType == kind; });
    // Points into the vector, so it holds only until the next `add`. Of two rows for one kind, the
    // first added wins.
    return found == tiles_.end() ? nullptr : &*found;
}

NodePtr createLuaTile(int cityIndex) {
    const LuaTile* tile = LuaTileTable::getInstance().find(WorldController::getCityInfoByIndex(cityIndex));
    return tile && tile->TileCreateFunc ? tile->TileCreateFunc(cityIndex) : nullptr;
}

Array addLuaWorldUnderNode(int cityIndex) {
    if (!WorldMapView::instance()) return {};
    const LuaTile* tile = LuaTileTable::getInstance().find(WorldController::getCityInfoByIndex(cityIndex));
    return tile && tile->AddUnderNodeFunc ? tile->AddUnderNodeFunc(cityIndex) : Array();
}

std::string getFavoriteTileName(int cityIndex) {
    const CityInfo info = WorldController::getCityInfoByIndex(cityIndex);
    const LuaTile* tile = LuaTileTable::getInstance().find(info);
    return tile && tile->favoriteName ? tile->favoriteName(info) : "";
}
