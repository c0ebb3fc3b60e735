// What a mine of the neutral land yields, from its tile on the world map.
#pragma once

#include <optional>
#include <string>

#include "host/WorldController.h"

struct NeutralResourcePoint {
    enum class Kind : std::uint8_t { Other = 0, Item = 1, Resource = 2 };

    /// Nothing for a tile that doesn't tell which one it is.
    static std::optional<NeutralResourcePoint> at(const CityInfo& tile);

    std::string icon() const;

    Kind kind = Kind::Other;
    /// A `WorldResourceType`, or an item.
    int goods = 0;
    int level = 0;
    /// How much there is of it, and how much of the player's load it takes.
    double num = 0;
    double load = 0;
    /// In seconds.
    double gatherTime = 0;
    std::string name;
};
