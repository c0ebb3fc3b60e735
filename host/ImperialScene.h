// The scene of the player's city. What features add to it is game/ImperialScene/ImperialScene.h.
#pragma once

#include <optional>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/Notification.h"

/// The city's view may be set up, or set back.
constexpr Notification kViewportReady{"msg_config_hfviewport"};

/// The camera over the city.
class CityViewport : public HostRef {
public:
    using HostRef::HostRef;

    /// The camera stays inside, in city coordinates.
    void setWorldBound(Rect bound) const { call("setWorldBound", Array{bound.x, bound.y, bound.width, bound.height}); }
    Rect getWorldBound() const {
        const auto sides = call<Array>("getWorldBound");
        const auto side = [&](std::size_t i) { return static_cast<float>(sides[i].number()); };
        return {side(0), side(1), side(2), side(3)};
    }
};

namespace host {

/// Empty while another scene is shown.
class ImperialScene : public HostRef {
public:
    using HostRef::HostRef;

    static ImperialScene getInstance() { return HostRef::named("ImperialScene").call<ImperialScene>("getInstance"); }
    /// Takes the view to a building and points at it.
    void onMoveToBuildAndPlay(int buildingId, std::optional<bool> flag = {}) const {
        call("onMoveToBuildAndPlay", buildingId, flag);
    }
    void onMoveToSpeBuildAndPlay(int building, const Value& how = {}) const {
        call("onMoveToSpeBuildAndPlay", building, how);
    }
    /// Shows what can be done with a building.
    void showBuildBtns(int buildingId) const { call("showBuildBtns", buildingId); }
    /// The same, and opens what the building offers; in mode 7 the castle stays in view above a screen.
    void onMoveToBuildAndOpen(int buildingId, std::optional<int> mode = {}) const {
        call("onMoveToBuildAndOpen", buildingId, mode);
    }
    /// The player has chosen the civilization that the city asked for.
    void onSetCivilizationFinish() const { call("onSetCivilizationFinish"); }
    /// Takes the view to a point of the city.
    void onMoveToPos(float x, float y, int pace = 0, float zoom = 1) const {
        call("onMoveToPos", x, y, 2, pace, zoom, true);
    }
    /// Soldiers walk to a barracks.
    void onPlayMoveTroops(int buildingId) const { call("onPlayMoveTroops", buildingId); }
    /// Lets what a task asks for shine in the city.
    void setQuestEffect(int kind) const { call("setQuestEffect", kind); }
    void setUnMoveScence(bool fixed) const { call("setUnMoveScence", fixed); }
    CityViewport getHFViewport() const { return call<CityViewport>("getHFViewport"); }
    /// The layer that holds the buildings and whatever features add to the city.
    NodePtr getTouchLayer() const { return call<NodePtr>("getTouchLayer"); }
};

}  // namespace host
