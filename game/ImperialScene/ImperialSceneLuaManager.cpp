#include "game/ImperialScene/ImperialSceneLuaManager.h"

#include "CommonLib/Config.h"

ImperialSceneLuaManager& ImperialSceneLuaManager::getInstance() {
    static ImperialSceneLuaManager manager;
    return manager;
}

void ImperialSceneLuaManager::initData(const Dictionary& login) {
    const Dictionary levels = login.dictionary("dataConfig").dictionary("subcity_reward");
    leftSceneLevel_ = levels.integer("k4", leftSceneLevel_);
    heroSceneLevel_ = levels.integer("k5", heroSceneLevel_);
    // The area may have been opened since: an answer that is there stays until the purge.
    if (!branchCityOpen_) branchCityOpen_ = login["branchcityopen"];
}

bool ImperialSceneLuaManager::isLeftSceneOpened() const {
    const bool open = branchCityOpen_.text() == "1" || branchCityOpen_.text() == "true";
    return open && isFunOpenByKey("subcity");
}
