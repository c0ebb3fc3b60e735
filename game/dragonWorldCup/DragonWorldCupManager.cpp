#include "game/dragonWorldCup/DragonWorldCupManager.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "host/CommonHints.h"
#include "host/ServerInfo.h"

void DragonWorldCupManager::initConfig() {
    if (areas_.empty()) areas_ = getGroupByKey("wag_area");
}

void DragonWorldCupManager::requestActivityData(bool opens) {
    if (!isFunOpenByKey("wag_switch")) return CCCommonUtilsForLua::flyHint(getLang("102192"));
    request("worldcup.info", {}, [opens](const Dictionary&) {
        if (opens) openFull("DragonWorldCupView");
    });
}

bool DragonWorldCupManager::isDragonGlobalServer() {
    return GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL;
}
