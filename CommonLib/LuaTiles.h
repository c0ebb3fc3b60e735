// The tiles of the world map that the feature layer opens, draws and names. Each kind is a row beside its feature:
// `const LuaTileRows tiles{{WorldCityType::DEFENSOR, ...}};`
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"
#include "host/WorldController.h"

/// What a kind lacks, the host does without.
struct LuaTile {
    WorldCityType luaType;
    /// The popup of a tapped tile, on the map already; nothing when it can't be built.
    NodePtr (*TileCreateFunc)(int cityIndex) = nullptr;
    /// Draws a tile on the layers of the map and answers every node that it added.
    Array (*AddUnderNodeFunc)(int cityIndex) = nullptr;
    /// What a bookmark of it is called.
    std::string (*favoriteName)(const CityInfo& tile) = nullptr;
};

class LuaTileTable {
public:
    static LuaTileTable& getInstance();

    void add(std::initializer_list<LuaTile> tiles) { tiles_.insert(tiles_.end(), tiles.begin(), tiles.end()); }
    /// Nothing for a tile that the host handles itself.
    const LuaTile* find(const CityInfo& tile) const;

private:
    std::vector<LuaTile> tiles_;
};

struct LuaTileRows {
    LuaTileRows(std::initializer_list<LuaTile> tiles) { LuaTileTable::getInstance().add(tiles); }
};

// What the host asks, by the index of a tile.
NodePtr createLuaTile(int cityIndex);
Array addLuaWorldUnderNode(int cityIndex);
std::string getFavoriteTileName(int cityIndex);
