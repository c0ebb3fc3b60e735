/*
 * Leads "go" buttons and taps on special items to their screens, buildings, map tiles or events.
 * jumpToTarget picks a helper by the target's type, and the helper gives the item id its meaning:
 * a building, a position, a page, an item or a dragon. Moves on the world map all pass through
 * moveMap, which chooses between scrolling the open map and changing the scene. Numbers without a
 * case do nothing.
 */
#include "game/utility/navigation.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/controller/QueueController.h"
#include "host/AllianceManager.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonText.h"
#include "host/DynamicResourceController2.h"
#include "host/FunBuildController.h"
#include "host/ImperialScene.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/WorldMapView.h"

namespace {

enum BagPage { kItems, kStore };

void openHostScreen(const char* name) { LuaController::openPopViewInLua({{"name", name}}); }

void openBag(BagPage page) {
    // Closed before the bag opens, since afterwards this would take the bag away as well.
    PopupViewController::removeAllPopupView();
    LuaController::openBagView(page);
}

void goToBuilding(int target) {
    const auto city = host::ImperialScene::getInstance();
    if (!city) return;
    // Greater numbers are building types.
    constexpr int kHighestId = 1000;
    // 1000 is still a building's id; 1001 is a type, for which the lookup by highest level
    // supplies the building.
    const int building = target > kHighestId ? FunBuildController::getMaxLvBuildByType(target) : target;
    // A result of 0 or less means there is no building to go to, and the player gets a hint
    // instead.
    if (building > 0) {
        city.onMoveToBuildAndPlay(building);
    } else {
        CCCommonUtilsForLua::flyHint(getLang("133250"));
    }
}

void goToPosition(const std::string& position) {
    const auto parts = CCCommonUtilsForLua::splitString(position, ",");
    // Expects "x,y", such as "12,34"; any other number of parts is ignored.
    if (parts.size() != 2) return;
    if (const auto city = host::ImperialScene::getInstance())
        city.onMoveToPos(Value(parts[0]).number(), Value(parts[1]).number());
}

void goToPage(int page) {
    switch (page) {
        case 1: return openBag(kItems);
        case 2: return openBag(kStore);
        case 3: PopupViewController::removeAllPopupView(); return UIComponent::onMailClick();
        case 4: return openHostScreen("Training1View");
        case 10: openFull("LibaoTabGroupView"); return;
        case 11: UIComponent::onChatBtnClick(); return PopupViewController::removeAllPopupView();
        case 12: openFull("SacrificePopUpView"); return;
        case 13: openFull("DailyActiveView"); return;
        case 14: return openHostScreen("HeroTowerBattleView");
        case 16: openFull("AvatarView"); return;
        case 18: return openHostScreen("DragonTowerHomeView");
        case 19: openDialog("ToolCreateView"); return;
        case 20: return openHostScreen("WorkerView2");
        default: return;
    }
}

void goToItem(const Value& itemId) {
    // For an item without tool info a dialog opens over the present popups, and the bag stays
    // closed.
    if (!ToolController::getToolInfoForLua(itemId)) {
        openDialog("ItemGetMethodView", {itemId});
        return;
    }
    PopupViewController::removeAllPopupView();
    // Set before the bag opens, so that the focus is already in place by then.
    ToolController::setBagFocusItemId(itemId);
    LuaController::openBagView(kItems);
}

void goToDragon(const std::string& uuid) {
    if (uuid.empty()) {
        openFull("DragonList_New");
    } else {
        openFull("DragonCave_New", {Dictionary{{"uuid", uuid}}});
    }
}

// Takes the same place in both forms, because the open map moves by point while the change of
// scene needs the index. Callers must pass a pair that belongs together.
void moveMap(int tileIndex, const Value& point) {
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD) WorldMapView::instance().gotoTilePoint(point);
    else SceneController::gotoWorldTile(tileIndex);
}

}  // namespace

void jumpToTarget(const Value& goType, const Value& goItemId) {
    // Converted once for the cases that want a number; those that read text or pass the id on use
    // `goItemId` itself.
    const int number = Value(tonumber(goItemId)).integer();
    switch (Value(tonumber(goType)).integer()) {
        case 1: return goToBuilding(number);
        case 2:
        case 3: return UIComponent::onMoveAndPlay(number);
        case 4:
            // The city scene exists only while it is shown, hence the test before the call.
            if (const auto city = host::ImperialScene::getInstance()) city.onMoveToSpeBuildAndPlay(number);
            return;
        case 6: return goToPosition(goItemId.text());
        case 7: return goToPage(number);
        case 8: return ActivityController::shouActUIById(goItemId);
        case 100: openDialog("ActivityPintuView", {goItemId}); return;
        case 101: openDialog("ActivityThreeYearPopupView"); return;
        case 102: return goToItem(goItemId);
        case 103:
            openDialog("NewFunTipsView", {getLang("169601"), "sijiaolou.png", getLang(fieldOf("511000", "dialog"))});
            return;
        case 106: openFull("AllianceBossView"); return;
        case 107: openFull("AllianceDailyPublishView"); return;
        case 108: return openHostScreen("AllianceQuestView");
        case 109: openFull("AllianceScienceView"); return;
        case 110: return openHostScreen("AllianceShopView");
        case 111: return goToDragon(goItemId.text());
        case 112: return QueueController::MoveToOneSoilderView(goItemId);
        default: return;
    }
}

void moveMapToTile(int tileIndex) { moveMap(tileIndex, WorldController::getPointByIndex(tileIndex)); }
void goToWorldTile(int tileIndex) {
    moveMapToTile(tileIndex);
    PopupViewController::forceClearAll(true);
}
void goToWorldPoint(const Value& point) {
    // The index is derived from the point here, as moveMapToTile derives the point from the index.
    moveMap(WorldController::getIndexByPoint(point), point);
    PopupViewController::forceClearAll(true);
}

void lookAroundWorld(int tileIndex) {
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD) {
        // With the world map shown `tileIndex` plays no part: the popups go and the mini map opens
        // over the kingdom.
        PopupViewController::forceClearAll(true);
        return WorldMapView::instance().openMiniMap();
    }
    // The request for the mini map has to precede the change of scene, and is made only when its
    // resource is there.
    if (DynamicResourceController2::checkDynamicResource("miniMapView")) AllianceManager::startAtMiniMap();
    // 0 or less falls back to the player's own tile.
    SceneController::gotoWorldTile(tileIndex > 0 ? tileIndex : WorldController::selfIndex());
}

void onStoreBagItemClick(int itemId) {
    switch (itemId) {
        case 211429:
        case 211430: openFull("SacrificePopUpView"); return;
        // These items find a player's city.
        case 212054:
        // The item's id goes along, so the dialog can tell which of the two was tapped.
        case 212055: openDialog("PlayerSearchView", {itemId}); return;
        case 212162:
        case 212163:
            // The event may have ended while the item is still in the bag; then a text appears
            // instead.
            if (ActivityController::isActivityOpen("57189")) ActivityController::openActUI("57189");
            else CCCommonUtilsForLua::flyText(getLang("E100172"));
            return;
        default: return;
    }
}
