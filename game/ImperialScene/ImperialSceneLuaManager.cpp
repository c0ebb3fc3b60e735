/*
 * Keeps the state of the city's parts as one number and posts notifications when a part opens. The
 * login value is only stored at first; setBranchOpenType has to follow to apply it. Later changes
 * arrive with the server's reply to OpenBranchCityCmd. With the hero map the server's value is the
 * state itself, without it a yes or no.
 */
#include "game/ImperialScene/ImperialSceneLuaManager.h"

#include "CommonLib/Config.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "game/ImperialScene/NpcController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/FunBuildController.h"
#include "host/ImperialScene.h"

namespace {

/// With the map of the hero hall there are three states of the city, without it two.
bool hasHeroMap() { return isFunOpenByKey("hero_building"); }

}  // namespace

void ImperialSceneLuaManager::initData(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("subcity_reward")) {
        const Dictionary levels = config.dictionary("subcity_reward");
        leftSceneOpenMinLevel_ = levels.integer("k4");
        heroSceneOpenMinLevel_ = levels.integer("k5");
    }
    // A value that still waits to be applied is kept, whatever a further login says.
    if (!branchCityData_) branchCityData_ = login["branchcityopen"];
}

void ImperialSceneLuaManager::setBranchOpenType() {
    if (!branchCityData_) return;
    // Without the hero map, true becomes 1, which is LeftCity, and false 0, which is OnlyMainCity.
    branchcityopen_ = hasHeroMap() ? branchCityData_.integer() : branchCityData_.boolean();
    // Emptied so that another call does nothing until initData has stored a new value.
    branchCityData_ = {};
    CCSafeNotificationCenter::postNotification(kViewportReady);
}

bool ImperialSceneLuaManager::isLeftSceneOpened() const {
    return branchcityopen_ == LeftCity && CCCommonUtilsForLua::isFunOpenByKey("subcity");
}

bool ImperialSceneLuaManager::isShowBuildFenCheng() const {
    const int level = hasHeroMap() ? 13 : 20;
    return branchcityopen_ == OnlyMainCity && FunBuildController::getMainCityLv() >= level;
}

void ImperialSceneLuaManager::handleOpenLeftScene(const Value& opened) {
    if (!opened) return;
    bool opensLeftCity = false;
    if (hasHeroMap()) {
        branchcityopen_ = opened.integer();
        opensLeftCity = branchcityopen_ == LeftCity;
        if (branchcityopen_ == HeroMap) CCSafeNotificationCenter::postNotification(kHeroSceneOpened);
    } else {
        // The answer is the state before it: true says that the left city was open already.
        opensLeftCity = !opened.boolean();
        branchcityopen_ = LeftCity;
    }
    if (!opensLeftCity) return;
    CCSafeNotificationCenter::postNotification(kLeftSceneOpened);
    // Has to come after the state is set: getNpcRwd sends nothing unless the left city counts as
    // open.
    citizens().getNpcRwd();
}

// The last two digits are the place: 1203 gives 3.
int ImperialSceneLuaManager::getPosIdByBuildingId(const Value& buildingId) {
    constexpr int kPlaces = 100;
    return buildingId.integer() % kPlaces;
}
