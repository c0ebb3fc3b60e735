#include "game/ImperialScene/ImperialNpc.h"

#include "host/CCCommonUtilsForLua.h"
#include "host/DynamicResourceController2.h"

NpcController& NpcController::getInstance() {
    static NpcController controller;
    return controller;
}

void NpcController::initNpcDyResource() {
    struct Pack {
        const char* row;
        const char* name;
    };
    constexpr Pack packs[] = {
        {"511002", "Npc_Citizen_face"}, {"511001", "Npc_Worker_face"}, {"511000", "Npc_Head_face"}};
    const char* digestField = CCCommonUtilsForLua::isIOS() ? "md5" : "androidmd5";
    for (const Pack& pack : packs) {
        DynamicResourceController2::initAvatarResource(pack.name,
                                                       CCCommonUtilsForLua::getPropById(pack.row, digestField));
    }
}
