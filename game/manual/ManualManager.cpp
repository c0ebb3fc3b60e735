/*
 * Picks from the configuration what the main city has reached, rates a system in half stars and
 * opens the screen where it is raised. initConfig has to run first: it loads the tables and the
 * two limits that the other methods read. Visits and the end of the waiting time are kept in the
 * key-value store, not in the object. gotoSystem writes a visit, and from then on the checks for
 * something new, in a chapter as in the city, leave that system out.
 */
#include "game/manual/ManualManager.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"

namespace {

constexpr char kNextShowTime[] = "Manual_nextShowTime";

// Visits and kNextShowTime share one prefix, so no system may have the id "nextShowTime", nor
// "first", which marks the opening of the manual.
std::string keyOf(const std::string& id) { return "Manual_" + id; }

double clientSecond() { return std::floor(getTimeStamp()); }

/// The building without which a system has no screen; 0 for none.
int buildingOf(ManualSystem system) {
    switch (system) {
        case MANUAL_TECH: return 403000;
        case MANUAL_SUIT: return 429000;
        case MANUAL_DRAGON_L: return 431000;
        default: return 0;
    }
}

void openHostScreen(const char* name) { LuaController::openPopViewInLua({{"name", name}}); }

/// In the cave, which is no place for the screens that lead there.
void openDragons() {
    PopupViewController::removeAllPopupView();
    if (isFunOpenByKey("dragon_lua")) {
        openFull("DragonList_New");
        return;
    }
    openHostScreen("DragonCaveView");
    openHostScreen("DragonListView");
}

void openScreenOf(ManualSystem system) {
    switch (system) {
        case MANUAL_TECH: return openHostScreen("ScienceListView");
        case MANUAL_HIGH_T: openFull("HighTechBookView"); return;
        case MANUAL_SUIT: return openHostScreen("SuitListView");
        case MANUAL_DRAGON_C: return openHostScreen("EquipLongjingView");
        case MANUAL_DRAGON: return openDragons();
        case MANUAL_DRAGON_L: openFull("KnightListView"); return;
        case MANUAL_LORD: return openHostScreen("GeneralsPopupView");
        case MANUAL_MILITARY_R: return openHostScreen("ArmedStateView");
        case MANUAL_VIP: return openHostScreen("VipDetailView_v2");
        case MANUAL_HERO: openFull("NewHeroListView", {1}); return;
    }
}

}  // namespace

void ManualManager::initConfig(const Dictionary& login) {
    manualCalc = getGroupByKey("manual_calc");
    manualConfig = getGroupByKey("manual");
    manual2Config = getGroupByKey("manual_child");
    const Dictionary power = login.dictionary("dataConfig").dictionary("power_info");
    // An absent limit leaves the old value standing. An empty manualOpen is not level 0: it keeps
    // the manual hidden at every level.
    if (!power.text("k1").empty()) manualOpen = power.integer("k1");
    if (!power.text("k2").empty()) showCD = power.number("k2");
}

bool ManualManager::isManualVisible() const { return manualOpen && FunBuildController::getMainCityLv() >= *manualOpen; }

bool ManualManager::isManualShowInMainCity() const {
    // The order decides: a city that is too small hides the manual, one never opened shows at
    // once, and only after that do the waiting time and the new systems count.
    if (!isManualVisible()) return false;
    if (!hasVisitedSystem("first")) return true;
    return cdHasFinished() && std::any_of(manualConfig.begin(), manualConfig.end(), [this](const auto& entry) {
               return isSystemSetNewVisible(entry.second.dictionary().text("child"));
           });
}

std::vector<Dictionary> ManualManager::getManualConfig() const {
    std::vector<std::string> ids;
    for (const auto& [id, row] : manualConfig) {
        if (!getDetailConfig(id).empty()) ids.push_back(id);
    }
    // Ids sort as text, so "10" would come before "9".
    std::sort(ids.begin(), ids.end());
    std::vector<Dictionary> entries;
    for (const std::string& id : ids) entries.push_back(manualConfig.dictionary(id));
    return entries;
}

std::vector<Dictionary> ManualManager::getDetailConfig(const std::string& id) const {
    const int cityLevel = FunBuildController::getMainCityLv();
    std::vector<Dictionary> systems;
    for (const std::string& child : splitString(manualConfig.dictionary(id).text("child"), ";")) {
        const Dictionary row = manual2Config.dictionary(child);
        // An id without a row is dropped, and the rest keep the order of "child".
        if (!row.empty() && row.integer("level") <= cityLevel) systems.push_back(row);
    }
    return systems;
}

double ManualManager::getSystemStars(const std::string& calcId, ManualSystem system) const {
    const Dictionary rules = manualCalc.dictionary(calcId);
    const double full = rules.number("k1");
    if (full == 0) return 0;
    const double percent = std::clamp(portion(100, manualValue(system), full), 0.0, 100.0);
    double stars = 0;
    // Each row "low;high" that is reached gives half a star. With "0;10|11;20|21;30", 15 percent
    // passes the first row, ends in the second and gives 1 star; 10.5 falls between them and stays
    // at 0.5. The rows must therefore rise, and a malformed one ends the count.
    for (const auto& bounds : splitRows(rules.text("k3"), "|", ";")) {
        if (bounds.size() != 2 || percent < Value(bounds[0]).number()) break;
        stars += 0.5;
        if (percent <= Value(bounds[1]).number()) break;
    }
    return stars;
}

void ManualManager::gotoSystem(ManualSystem system, const std::string& id) const {
    // Marked even when the building is missing, so the hint too takes the new mark away; the log
    // is written only past the building check.
    visitSystem(id);
    const int building = buildingOf(system);
    if (building != 0 && FunBuildController::getMaxLvBuildByType(building) == 0)
        return LuaController::flyHint(getLang("E100174"));
    openScreenOf(system);
    postEventLog("SystemBook", {{"id", id}});
}

void ManualManager::visitSystem(const std::string& id) { KeyValueStore::set(keyOf(id), true); }

bool ManualManager::hasVisitedSystem(const std::string& id) { return KeyValueStore::boolean(keyOf(id)); }

bool ManualManager::isSystemNewVisible(const std::string& id) const {
    const Dictionary row = manual2Config.dictionary(id);
    return !row.empty() && FunBuildController::getMainCityLv() >= row.integer("level") && !hasVisitedSystem(id);
}

bool ManualManager::isSystemSetNewVisible(const std::string& ids) const {
    const auto all = splitString(ids, ";");
    return std::any_of(all.begin(), all.end(), [this](const std::string& id) { return isSystemNewVisible(id); });
}

void ManualManager::saveLocalShowCD() const {
    // Without a length from the login no end is stored, and a wait stored earlier still stands.
    if (!showCD) return;
    KeyValueStore::set(kNextShowTime, Value(clientSecond() + *showCD).text());
}

bool ManualManager::cdHasFinished() const {
    const std::string until = KeyValueStore::text(kNextShowTime);
    // At second 1000 with a showCD of 60 the end is 1060; the comparison is strict, so the wait is
    // over from 1061. No stored end means no wait.
    return until.empty() || clientSecond() > Value(until).number();
}
