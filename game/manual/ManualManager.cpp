#include "game/manual/ManualManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "engine/Files.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"

void ManualManager::initConfig(const Dictionary& login) {
    manualCalc = getGroupByKey("manual_calc");
    manualConfig = getGroupByKey("manual");
    manual2Config = getGroupByKey("manual_child");
    const Dictionary power = login.dictionary("dataConfig").dictionary("power_info");
    if (power.has("k1")) manualOpen = power.integer("k1");
    showCD = power.number("k2", showCD);
}

bool ManualManager::isManualVisible() const {
    return manualOpen && FunBuildController::getMainCityLv() >= *manualOpen;
}

bool ManualManager::isManualShowInMainCity() const {
    if (!isManualVisible()) return false;
    KeyValueStore& store = KeyValueStore::shared();
    if (!store.getBool("Manual_first")) return true;
    if (GlobalData::getTimeStamp() <= Value(store.getString("Manual_nextShowTime")).number()) return false;
    const int cityLevel = FunBuildController::getMainCityLv();
    return std::any_of(manual2Config.begin(), manual2Config.end(), [&](const auto& system) {
        return cityLevel >= system.second.dictionary().integer("level") && !store.getBool("Manual_" + system.first);
    });
}
