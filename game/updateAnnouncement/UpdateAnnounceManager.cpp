/*
 * Remembers for each announcement type which ids were read, as one string joined by ";", and picks
 * the "pve_update" rows that are current and not among them. Login data fills the map through
 * initConfig(). ShowAnnounce() sends newly read ids to the server, and its reply callback adds
 * them, so unread() keeps returning them until then.
 */
#include "game/updateAnnouncement/UpdateAnnounceManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"

void UpdateAnnounceManager::initConfig(const Dictionary& login) {
    // Login data without "showArray" leaves the map alone; with it, the map is replaced.
    if (!login.has("showArray")) return;
    showedAnnounce_.clear();
    for (const Dictionary& shown : login.array("showArray").records()) {
        if (!shown.empty()) showedAnnounce_[shown.text("type")] = shown.text("content");
    }
}

std::vector<UpdateAnnouncement> UpdateAnnounceManager::unread(const std::string& type) const {
    // Split so that whole ids are compared: a read "112" doesn't hide "12".
    const std::vector<std::string> read = splitString(getShowedAnnounceIdByType(type), ";");
    const double now = getTimeStamp();
    std::vector<UpdateAnnouncement> found;
    for (const auto& [id, row] : getGroupByKey("pve_update")) {
        const Dictionary announcement = row.dictionary();
        if (announcement.text("type") != type || std::find(read.begin(), read.end(), id) != read.end()) continue;
        // A row without its times is never current.
        const double start = announcement.number("start_time", now + 1);
        // At now = 1000 the defaults are 1001 and 999, and either one fails the test below. Both
        // given limits are inclusive.
        const double end = announcement.number("end_time", now - 1);
        if (start <= now && now <= end && CCCommonUtilsForLua::checkVersion(announcement.text("version")))
            found.push_back({id, announcement});
    }
    return found;
}

std::string UpdateAnnounceManager::getShowedAnnounceIdByType(const std::string& type) const {
    return valueIn(showedAnnounce_, type);
}

void UpdateAnnounceManager::setShowedAnnounce(const std::string& type, const std::string& ids) {
    std::string& shown = showedAnnounce_[type];
    // "3" followed by "5;7" becomes "3;5;7".
    shown += (shown.empty() ? "" : ";") + ids;
}

void UpdateAnnounceManager::ShowAnnounce(const std::string& type, const std::string& ids) {
    request(&getInstance(), "add.update.show", {{"type", type}, {"content", ids}},
            [type, ids](const Dictionary&) { getInstance().setShowedAnnounce(type, ids); });
}
