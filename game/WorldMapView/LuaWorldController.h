// Placing a structure of the player's own on the world map.
#pragma once

#include <functional>
#include <string_view>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/Value.h"

/// What another feature wants to have placed.
struct PlaceData {
    /// Makes the picture that the player moves over the map.
    std::function<NodePtr()> figure;
    /// Gets the tile that the player has chosen: the lowest of the four.
    std::function<void(int tileIndex)> place;
};

class LuaWorldController : public Controller<LuaWorldController> {
public:
    /// Leads the player to his city on the world map to place something there. The host answers with "startPlaceData".
    void setPlaceData(PlaceData placeData);
    void fireCommonEvent(std::string_view newKey, const Value& data);
    /// Lets the player move what waits to be placed.
    void startPlaceData();
    /// What waits to be placed stays: the host, too, still knows of it after a new login.
    void purge() {}

private:
    PlaceData placeData_;
};
