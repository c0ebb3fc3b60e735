/*
 * Splits a link at its semicolons and sends the player to where it leads. The first field picks
 * the kind, the second is the target, and further fields are ignored. followLink only decides; the
 * helpers above it handle the targets that need checks or parsing. Before a building, the bag or a
 * pack screen opens, the popups are closed so that none stays on top.
 */
#include "game/utility/Links.h"

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/navigation.h"
#include "host/CommonText.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/WorldMapView.h"

namespace {

void openEvent(const std::string& id) {
    if (!ActivityController::isActivityOpen(id)) return;
    // Read before the call below, so it tells whether the list was there beforehand. If it wasn't,
    // the popups stay and no event is opened here.
    const bool areListed = ActivityController::hasSortedActivityIds();
    ActivityController::getActivityDetailInfo();
    if (!areListed) return;
    PopupViewController::removeAllPopupView();
    ActivityController::shouActUIById(id);
}

/// From elsewhere the first tap only leads back to the city.
void goToBuilding(const std::string& building) {
    if (SceneController::getCurrentSceneId() != SCENE_ID_MAIN) {
        if (const WorldMapView map = WorldMapView::instance()) map.leaveWorld();
        else SceneController::gotoScene(SCENE_ID_MAIN);
        return;
    }
    constexpr int kBuilding = 1;
    PopupViewController::removeAllPopupView();
    jumpToTarget(kBuilding, building);
}

// "120,80" becomes x 120 and y 80; a text without exactly two parts is ignored.
void goToPoint(const std::string& point) {
    const auto place = CCCommonUtilsForLua::splitString(point, ",");
    if (place.size() == 2) goToWorldPoint(Dictionary{{"x", tonumber(place[0])}, {"y", tonumber(place[1])}});
}

}  // namespace

void followLink(const std::string& link) {
    const auto fields = CCCommonUtilsForLua::splitString(link, ";");
    // Without a semicolon there is no type to read, so the whole text is opened as an address.
    if (fields.size() < 2) return GameController::goTurntoUrl(link);
    const std::string& target = fields[1];
    switch (Value(tonumber(fields[0])).integer()) {
        case HyperTypeActivity: return openEvent(target);
        case HyperTypeBuilding: return goToBuilding(target);
        case HyperTypeWorldCoord: return goToPoint(target);
        case HyperTypeBag:
            PopupViewController::removeAllPopupView();
            return LuaController::openPopViewInLua({{"name", "StoreView"}});
        case HyperTypeLiBao:
            PopupViewController::removeAllPopupView();
            return packs().showLiBaoView("showGoldBuyPanel");
        case HyperTypeYueKa:
            PopupViewController::removeAllPopupView();
            openFull("MonthCardView");
            return;
        case HyperTypeWeb: return GameController::goTurntoUrl(target);
        default: return;
    }
}
