/*
 * Stores the data for a placement, brings the player to the home tile on the world map, and opens
 * the placement popup when the "startPlaceData" event arrives. setPlaceData() has to run before
 * that event, since the popup is built from the stored data.
 */
#include "game/WorldMapView/LuaWorldController.h"

#include <utility>

#include "game/WorldMapView/WorldPlaceItemView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/WorldMapView.h"

void LuaWorldController::setPlaceData(PlaceData placeData) {
    placeData_ = std::move(placeData);
    WorldController::setHasPlaceData();
    const HostRef home = WorldController::selfPoint();
    // On the world map it is enough to move the view and ask for an update; otherwise the scene is
    // changed, with the home tile as target.
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD) {
        WorldMapView::instance().gotoTilePoint(Dictionary{{"x", home.get("x")}, {"y", home.get("y")}});
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
    } else {
        WorldController::forgetMonsterPoint();
        SceneController::gotoWorldTile(WorldController::selfIndex());
    }
    PopupViewController::forceClearAll(true);
}

void LuaWorldController::fireCommonEvent(std::string_view newKey, const Value&) {
    if (newKey == "startPlaceData") startPlaceData();
}

void LuaWorldController::startPlaceData() {
    // Without a place the event does nothing.
    if (placeData_.place) PopupViewController::addPopupView(WorldPlaceItemView::create(placeData_));
}
