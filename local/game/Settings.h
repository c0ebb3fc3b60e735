// What the player has set, where the host's own screens follow it.
#pragma once

class LocalHost;

/// How he wants to see the world map.
struct MapWishes {
    bool castleSkins = true;
    bool names = true;
    bool smallOffices = false;
    /// Marches are led by a rider.
    bool riders = true;
    /// A tap on a castle's picture means the castle, whatever land is behind it.
    bool castlesFirst = true;
    bool operator==(const MapWishes&) const = default;
};
MapWishes mapWishes(LocalHost& host);
