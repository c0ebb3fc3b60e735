#include "game/dragonWorldCup/DragonWorldCupManager.h"

#include "CommonLib/Config.h"
#include "host/ServerInfo.h"

void DragonWorldCupManager::initConfig() {
    if (areas_.empty()) areas_ = getGroupByKey("wag_area");
}

bool DragonWorldCupManager::isDragonGlobalServer() {
    return GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL;
}
