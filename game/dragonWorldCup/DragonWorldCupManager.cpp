#include "game/dragonWorldCup/DragonWorldCupManager.h"

#include "CommonLib/Config.h"

DragonWorldCupManager& DragonWorldCupManager::getInstance() {
    static DragonWorldCupManager manager;
    return manager;
}

void DragonWorldCupManager::initConfig() {
    if (areas_.empty()) areas_ = getGroupByKey("wag_area");
}
