// Placing a structure of the player's own on the world map.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class LuaWorldController : public Controller<LuaWorldController> {
public:
    /// Leads the player to his city on the world map to place something there. The data names its "type", and for the
    /// placing popup whatever that kind needs. The host answers with "startPlaceData".
    void setPlaceData(const Dictionary& placeData);
    void fireCommonEvent(std::string_view newKey, const Value& data);

private:
    Dictionary placeData_;
};
