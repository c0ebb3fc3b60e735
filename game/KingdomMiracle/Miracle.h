// The miracle as its tile on the world map tells it.
#pragma once

#include <optional>
#include <string>

#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "host/WorldController.h"

struct Miracle {
    explicit Miracle(const Dictionary& data);
    /// Nothing when the tile is gone or nothing is known of it.
    static std::optional<Miracle> at(int tileIndex);

    /// Empty until a king has named it.
    std::string name;
    KingdomMiracleState state;
    /// The kingdom it belongs to, and the one that has taken it; -1 where that isn't told.
    int owner;
    int occupy;
    int worldId;
    MiracleDefence defence;

    std::string shownName() const;
};
