// Placing a structure of the player's own on the world map.
#pragma once

#include <string_view>

#include "host/Value.h"

class LuaWorldController {
public:
    static LuaWorldController& getInstance();

    /// What is to be placed: its "type", and for the placing popup whatever that kind needs.
    void setPlaceData(const Dictionary& placeData) { placeData_ = placeData; }
    void fireCommonEvent(std::string_view newKey, const Value& data);
    void purge() { *this = {}; }

private:
    Dictionary placeData_;
};
