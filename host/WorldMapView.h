// The scene of the world map.
#pragma once

#include "engine/Node.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/WorldController.h"

/// Pictures that the map draws by itself for a tile.
enum class BatchTagType : int {
    Shadow = 1,
    /// Behind a monster's level.
    MonsterProBG1,
    // A monster, whose id comes with it.
    MonsterBreath,
    MonsterAttack,
    MonsterDead,
};

/// The scene; empty while another one is shown.
class WorldMapView : public HostRef {
public:
    using HostRef::HostRef;

    static WorldMapView instance() { return HostRef::named("WorldMapView").call<WorldMapView>("instance"); }
    /// The player chose a new place for the city, or calls a march back; the item is used after that.
    static void afterCityMove(const Dictionary& choice) {
        HostRef::named("WorldMapView").call("afterCityMove", choice);
    }
    static void afterMarchCancel(const Dictionary& march) {
        HostRef::named("WorldMapView").call("afterMarchCancel", march);
    }
    void setUnMoveScence(bool fixed) const { call("setUnMoveScence", fixed); }
    /// Goes back to the city, unless a covered screen asks for it.
    void leaveWorld() const {
        if (!CCSafeNotificationCenter::isFromBehind()) call("leaveWorld");
    }
    /// Sends scouts to the "targetIndex".
    void sendScouts(const Dictionary& target) const {
        constexpr int kScout = 1;
        call("afterMarchDeploy", target, kScout);
    }
    void gotoTilePoint(const Value& point, std::optional<bool> animated = {}) const {
        call("gotoTilePoint", point, animated);
    }
    /// The same on the map of a kingdom.
    void gotoTileOfKingdom(const Value& point, int serverId) const { call("gotoTilePoint", point, serverId); }
    /// Opens what can be done at a tile.
    void openTilePanel(int index) const { call("openTilePanel", index); }
    /// Moves the map to a point of a kingdom, which may be another one.
    void gotoTilePoint1(const Value& point, int serverId) const { call("gotoTilePoint1", point, serverId, false); }
    void addBatchItem(BatchTagType tag, int index, const std::optional<std::string>& text = {}) const {
        call("addBatchItem", tag, index, text);
    }
    /// Gives a tile an effect, which goes with it.
    void addParticleToBatch(const NodePtr& particle, int index) const {
        constexpr int kInFront = 200;
        call("addParticleToBatch", particle, kInFront, index);
    }
    /// The layer of what is built by several kingdoms.
    NodePtr getBatchNode() const { return call<NodePtr>("getBatchNode"); }
    /// The layers of the pictures, of the labels that `CCLabelBatch` makes, and of the marks above the cities.
    NodePtr getCityBatchNode() const { return call<NodePtr>("getCityBatchNode"); }
    NodePtr getLabelNode() const { return call<NodePtr>("getLabelNode"); }
    NodePtr getOverLapNode() const { return call<NodePtr>("getOverLapNode"); }
    /// The layer of the effects.
    NodePtr getParNode1() const { return call<NodePtr>("getParNode1"); }
    /// Opens the map of the whole kingdom.
    void openMiniMap() const { call("onTouchMiniBtn"); }
    /// The layer of the labels and buttons that stand on the map.
    NodePtr getUnBatchLabelNode() const { return call<NodePtr>("getUnBatchLabelNode"); }
};
