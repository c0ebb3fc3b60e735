// What stands on the tiles of the local world: what the data says of a tile, and otherwise land that is always the same.
#pragma once

#include <map>
#include <string>

#include "engine/Geometry.h"
#include "engine/Texture.h"
#include "host/Value.h"

class LocalHost;

/// What the data says of the tiles of the player's kingdom, wherever he is.
Dictionary tilesAtHome();

class WorldTiles {
public:
    /// Tiles in a row of the world map and in a column. Indexes count from 1 at the first tile.
    static constexpr int kSide = 1201;
    /// A tile in points of the map. Column and row run to the right and down, both askew.
    static constexpr float kWidth = 256, kHeight = 128;

    static int indexOf(int x, int y) { return 1 + x + y * kSide; }
    static Vec2 pointOf(int index);
    static bool isOnMap(int x, int y) { return x >= 0 && y >= 0 && x < kSide && y < kSide; }
    /// The tile that a building is known by when it covers this one, otherwise the tile itself. What
    /// stands on several tiles is known by the lowest.
    static int buildingAt(int index, const Dictionary& records);
    /// The middle of a tile on the map, and the tile under a place; it may lie beyond the edge.
    static Vec2 placeOf(Vec2 tile);
    static Vec2 tileAt(Vec2 place);

    explicit WorldTiles(LocalHost& host) : host_(host) {}

    /// The city info that features read; nothing where nobody and nothing is. `records` are the tiles told by the data,
    /// `home` is the player's own.
    Value infoAt(int index, const Dictionary& records, int home);
    /// Another land begins: what is known of the tiles is no longer so.
    void setLand(bool isHome) {
        isHome_ = isHome;
        known_.clear();
    }
    /// Which guide explains what stands there (`WorldGuideType`); -1 without one.
    static int guideOf(const Dictionary& info);
    /// How the host draws it.
    static std::string pictureOf(const Dictionary& info);
    /// Trees and hills of empty land, or nothing.
    static SpriteFramePtr sceneryAt(int index);
    /// A piece of ground that fits to itself on all sides; as wide and high as a tile is wide.
    static SpriteFramePtr ground();

private:
    Dictionary wild(int index) const;
    /// What stands right behind a tile or before it would cover it, or be covered.
    bool isCrowded(int index, const Dictionary& records, int home) const;

    LocalHost& host_;
    std::map<int, Dictionary> known_;
    bool isHome_ = true;
};
