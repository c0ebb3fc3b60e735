#include "game/WorldMapView/LuaWorldController.h"

#include "CommonLib/Openers.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/WorldMapView.h"

void LuaWorldController::setPlaceData(const Dictionary& placeData) {
    placeData_ = placeData;
    WorldController::setHasPlaceData();
    SceneController::gotoWorldTile(WorldController::selfIndex());
    PopupViewController::forceClearAll(true);
}

void LuaWorldController::fireCommonEvent(std::string_view newKey, const Value&) {
    constexpr int kCivilizationFortress = 1;
    if (newKey == "startPlaceData" && placeData_.integer("type") == kCivilizationFortress) {
        openDialog("WorldPlaceItemView", {placeData_});
    }
}
