#include "game/WorldMapView/LuaWorldController.h"

#include "CommonLib/Openers.h"

LuaWorldController& LuaWorldController::getInstance() {
    static LuaWorldController controller;
    return controller;
}

void LuaWorldController::fireCommonEvent(std::string_view newKey, const Value&) {
    constexpr int kCivilizationFortress = 1;
    if (newKey == "startPlaceData" && placeData_.integer("type") == kCivilizationFortress) {
        openDialog("WorldPlaceItemView", {placeData_});
    }
}
