/*
 * Reads the rows of the "server_buff" group and counts a buff as working while the effect value
 * under its buff_effect number is above 0. Nothing is stored, so each call sees the effects as
 * they are at that moment.
 */
#include "game/TimeLimitBuff/TimeLimitBuffManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"

namespace {

bool works(const Dictionary& buff) {
    return CCCommonUtilsForLua::getEffectValueByNum(static_cast<int>(tonumber(buff["buff_effect"]))) > 0;
}

}  // namespace

bool TimeLimitBuffManager::checkEnableState() {
    const Dictionary buffs = getGroupByKey("server_buff");
    return std::any_of(buffs.begin(), buffs.end(), [](const auto& row) { return works(row.second.dictionary()); });
}

std::vector<Dictionary> TimeLimitBuffManager::getBuffData() {
    std::vector<Dictionary> active;
    for (const auto& [id, row] : getGroupByKey("server_buff").records()) {
        if (works(row)) active.push_back(row);
    }
    return active;
}
