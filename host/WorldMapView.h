// The world map: its scene and what is known about its tiles.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

/// A city or another object on a tile.
class CityInfo : public HostRef {
public:
    using HostRef::HostRef;

    int cityIndex() const { return get<int>("cityIndex"); }
    /// The player who lives there.
    HostRef getPlayerInfo() const { return call<HostRef>("getPlayerInfo"); }
};

/// The scene; empty while another one is shown.
class WorldMapView : public HostRef {
public:
    using HostRef::HostRef;

    static WorldMapView instance() { return HostRef::named("WorldMapView").call<WorldMapView>("instance"); }
    void gotoTilePoint(const Value& point) const { call("gotoTilePoint", point); }
    /// The layer of the labels and buttons that stand on the map.
    NodePtr getUnBatchLabelNode() const { return call<NodePtr>("getUnBatchLabelNode"); }
    /// Marks a city whose tile is shared.
    void addOverLapPlusLabel(int index) const { call("addOverLapPlusLabel", index); }
};

class WorldController {
public:
    static Value getPointByIndex(int index) { return host().call("getPointByIndex", index); }
    /// Empty when there is nothing on the tile.
    static CityInfo getCityInfoByIndex(int index) { return host().call<CityInfo>("getCityInfoByIndex", index); }

private:
    static HostRef host() { return HostRef::named("WorldController"); }
};
