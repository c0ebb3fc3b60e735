#include "game/allianceBoss/AllianceBossController.h"

#include "CommonLib/Request.h"
#include "host/CommonConfig.h"

void AllianceBossController::startOpenBoss(const std::string& bossId, int index) {
    request("allianceBoss.openBoss", {{"groupId", CCCommonUtilsForLua::getPropById(bossId, "groupid")},
                                      {"level", Value(CCCommonUtilsForLua::getPropById(bossId, "level")).integer()},
                                      {"pointId", index}});
}
