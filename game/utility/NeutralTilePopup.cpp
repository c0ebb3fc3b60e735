/*
 * Carries out the button actions that the popups of the neutral land share. prepare has to run
 * first, because the later steps work with the tile index and kind that it stores. Once the popup
 * is on screen, new tile details make it call refreshView, which each kind of popup supplies.
 */
#include "game/utility/NeutralTilePopup.h"

#include "game/utility/EndOfPeace.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"
#include "host/WorldMapView.h"
#include "host/YuanJunTipView.h"

bool NeutralTilePopup::prepare(int index, WorldCityType kind) {
    cityIndex = index;
    kind_ = kind;
    setCityInfo(WorldController::getCityInfoByIndex(index));
    return initTile(true);
}

void NeutralTilePopup::onEnter() {
    CCSafeNotificationCenter::observe(this, GET_WORLD_DETAIL_CMD_BACK, [this] { refreshView(); });
}

bool NeutralTilePopup::hasWatchTower() {
    constexpr int kWatchTower = 417000, kLevel = 2;
    return FunBuildController::isExistBuildByTypeLv(kWatchTower, kLevel);
}

bool NeutralTilePopup::hasTroopsHere() const { return !WorldController::isSelfMarchAtCityIndex(cityIndex).empty(); }

void NeutralTilePopup::clickGoHome() {
    if (!WorldMapView::instance()) return;
    // Looked up again at the press, as the march may have gone since the button was drawn. Then
    // nothing is cancelled and the popup just closes.
    const std::string march = WorldController::isSelfMarchAtCityIndex(cityIndex);
    if (!march.empty()) WorldMapView::afterMarchCancel({{"marchId", march}});
    closeThis();
}

void NeutralTilePopup::clickSupport() {
    YuanJunTipView::openYuanYunView(cityIndex, static_cast<int>(kind_));
    closeThis();
}

void NeutralTilePopup::clickScout() {
    // The index is copied because the popup closes right away, while the answer may come later;
    // nothing here may touch `this`.
    afterWarning([index = cityIndex] { WorldController::openScoutView(index); });
    closeThis();
}

void NeutralTilePopup::clickMarch() {
    afterWarning([index = cityIndex] { deploy(index); });
    closeThis();
}

void NeutralTilePopup::deploy(int index) {
    constexpr int kFromPopup = 1;
    WorldController::openMarchDeploy(index, kFromPopup);
}

void NeutralTilePopup::rally(void (*open)(int)) {
    // The popup stays open during the question, but can be closed by other means before the
    // answer. The weak reference lets the rally open all the same and skips the closing.
    afterWarning([open, index = cityIndex, popup = weak_from_this()] {
        open(index);
        if (const auto shown = popup.lock()) std::static_pointer_cast<NeutralTilePopup>(shown)->closeThis();
    });
}
