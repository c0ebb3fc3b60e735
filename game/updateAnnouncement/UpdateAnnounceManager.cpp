#include "game/updateAnnouncement/UpdateAnnounceManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"

void UpdateAnnounceManager::initConfig(const Dictionary& login) {
    if (!login.has("showArray")) return;
    showedAnnounce_.clear();
    for (const Value& entry : login.array("showArray")) {
        const Dictionary shown = entry.dictionary();
        if (!shown.empty()) showedAnnounce_[shown.text("type")] = shown.text("content");
    }
}

bool UpdateAnnounceManager::haveUnshowAnnounce(const Dictionary& question) const {
    const std::string type = question.text("announceType");
    const auto shown = showedAnnounce_.find(type);
    const auto read = shown == showedAnnounce_.end() ? std::vector<std::string>() : splitString(shown->second, ";");
    const double now = GlobalData::getTimeStamp();
    for (const auto& [id, row] : getGroupByKey("pve_update")) {
        const Dictionary announcement = row.dictionary();
        if (announcement.text("type") != type || std::find(read.begin(), read.end(), id) != read.end()) continue;
        // A row without its times is never current.
        const double start = announcement.number("start_time", now + 1);
        const double end = announcement.number("end_time", now - 1);
        if (start <= now && now <= end && CCCommonUtilsForLua::checkVersion(announcement.text("version"))) return true;
    }
    return false;
}
