#include "game/TimeLimitBuff/TimeLimitBuffManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "host/CommonDevice.h"

bool TimeLimitBuffManager::checkEnableState() {
    const Dictionary buffs = getGroupByKey("server_buff");
    return std::any_of(buffs.begin(), buffs.end(), [](const auto& row) {
        return CCCommonUtilsForLua::getEffectValueByNum(row.second.dictionary().integer("buff_effect")) > 0;
    });
}
