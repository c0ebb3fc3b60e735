// The scene of the player's city.
#pragma once

#include <optional>

#include "engine/Geometry.h"
#include "host/HostObject.h"

/// Empty while another scene is shown.
class ImperialScene : public HostRef {
public:
    using HostRef::HostRef;

    static ImperialScene getInstance() { return HostRef::named("ImperialScene").call<ImperialScene>("getInstance"); }
    /// Takes the view to a building and points at it.
    void onMoveToBuildAndPlay(int buildingId, std::optional<bool> flag = {}) const {
        call("onMoveToBuildAndPlay", buildingId, flag);
    }
    /// The same, and opens what the building offers.
    void onMoveToBuildAndOpen(int buildingId) const { call("onMoveToBuildAndOpen", buildingId); }
    void onMoveToSpeBuildAndPlay(int building, std::optional<bool> flag = {}) const {
        call("onMoveToSpeBuildAndPlay", building, flag);
    }
    /// Shows what can be done with a building.
    void showBuildBtns(int buildingId) const { call("showBuildBtns", buildingId); }
    void onMoveToPos(double x, double y) const { call("onMoveToPos", x, y, 2, 0, 1, true); }
};
