// The scene of the world map.
#pragma once

#include "engine/Node.h"
#include "host/WorldController.h"

/// The scene; empty while another one is shown.
class WorldMapView : public HostRef {
public:
    using HostRef::HostRef;

    static WorldMapView instance() { return HostRef::named("WorldMapView").call<WorldMapView>("instance"); }
    /// The player chose a new place for the city, or calls a march back; the item is used after that.
    static void afterCityMove(const Dictionary& choice) { HostRef::named("WorldMapView").call("afterCityMove", choice); }
    static void afterMarchCancel(const Dictionary& march) { HostRef::named("WorldMapView").call("afterMarchCancel", march); }
    void gotoTilePoint(const Value& point, std::optional<bool> animated = {}) const { call("gotoTilePoint", point, animated); }
    /// The same on the map of a kingdom.
    void gotoTileOfKingdom(const Value& point, int serverId) const { call("gotoTilePoint", point, serverId); }
    /// Opens what can be done at a tile.
    void openTilePanel(int index) const { call("openTilePanel", index); }
    /// Moves the map to a point of a kingdom, which may be another one.
    void gotoTilePoint1(const Value& point, int serverId) const { call("gotoTilePoint1", point, serverId, false); }
    /// The layer of the labels and buttons that stand on the map.
    NodePtr getUnBatchLabelNode() const { return call<NodePtr>("getUnBatchLabelNode"); }
    /// Marks a city whose tile is shared.
    void addOverLapPlusLabel(int index) const { call("addOverLapPlusLabel", index); }
};
