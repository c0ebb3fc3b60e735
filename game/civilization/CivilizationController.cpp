#include "game/civilization/CivilizationController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "engine/Files.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DynamicUpdateController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

/// Offers to load the art of the player's civilization, when that of another one is there.
void checkRaceArt() {
    const int type = CivilizationController::getCivilizationType();
    if (type == 0 || DynamicUpdateController::getRaceType() + 1 == type) return;
    PopupViewController::removeAllPopupView();
    YesNoDialog::show(getLang("5530020"), [] {
        PopupViewController::removeAllPopupView();
        DynamicUpdateController::ReloadGame();
    }).showCancelButton();
}

}  // namespace

void CivilizationController::initConfigData(const Dictionary& config) {
    if (config.has("civilization")) {
        const Dictionary group = config.dictionary("civilization");
        const auto change = splitString(group.text("k2"), ";");
        m_changePercent = group.number("k1");
        m_changeNeedItemId = change.empty() ? 0 : Value(change[0]).integer();
        m_changeNeedItemNum = change.size() < 2 ? 0 : Value(change[1]).integer();
        prestigeDonateTipsTime_ = std::max(0.0, group.number("k5"));
        m_civilizationScoreLimit = group.number("k6");
    }
    allCivPrestige_.clear();
    levels_.clear();
    request("civilization.prestige.info", {}, [this](const Dictionary& reply) { setAllCivPrestige(reply); });
}

void CivilizationController::setAllCivPrestige(const Dictionary& sent) {
    const PlayerInfo player = GlobalData::playerInfo();
    if (sent.has("civilization_score")) player.set("civilizationScore", sent.integer("civilization_score"));
    for (const Value& entry : sent.array("prestiges")) {
        const Dictionary prestige = entry.dictionary();
        const int type = prestige.integer("civilization_type");
        const double points = prestige.number("civilization_prestige");
        allCivPrestige_[type] = points;
        if (type == getCivilizationType()) rememberLevel(type, points);
    }
}

void CivilizationController::rememberLevel(int civilization, double prestige) const {
    const Level* level = levelOfPoints(prestige);
    if (!level || civilization == 0) return;
    KeyValueStore& store = KeyValueStore::shared();
    const std::string key = GlobalData::playerInfo().uid() + "_updateCivLevel_" + std::to_string(civilization);
    const std::string known = store.getString(key);
    if (!known.empty() && Value(known).integer() >= level->level) return;
    if (!known.empty()) CCSafeNotificationCenter::postNotification(kCivilizationRose, level->level);
    store.setString(key, std::to_string(level->level));
    store.flush();
}

void CivilizationController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (newKey == "openPrestigeMainView") {
        openFull("CivilizationView");
    } else if (newKey == "openPrestigeDonateView") {
        openFull("CivilizationDonateView");
    } else if (newKey == "openCivilizationShopView") {
        openFull("CivilizationShopView");
    } else if (newKey == "openCivilizationUpgradeView") {
        openDialog("CivilizationUpgradeView");
    } else if (newKey == "openCivilizationIntroduceView") {
        openDialog("CivilizationIntroductionView");
    } else if (newKey == "openRaceSettingView") {
        openDialog("RaceSettingView_new", {data.integer()});
    } else if (newKey == "msg_reload_game_for_race") {
        if (data) checkRaceArt();
    } else if (!data.isDictionary()) {
        return;
    } else if (newKey == "synCivPrestige") {
        setAllCivPrestige(data.dictionary());
    } else if (newKey == "checkCanDonateItem") {
        data.dictionary().set("result", checkCanDonateItem() ? "1" : "0");
    } else if (newKey == "getPrestigeBuildingHeight") {
        data.dictionary().set("height", std::to_string(getPrestigeBuildingHeight()));
    }
}

bool CivilizationController::getFunOpen() {
    return isFunOpenByKey("civilization");
}

int CivilizationController::getCivilizationType() {
    return GlobalData::playerInfo().call<int>("getCivilizationType");
}

double CivilizationController::getCivilizationPrestige() const {
    const auto prestige = allCivPrestige_.find(getCivilizationType());
    return prestige != allCivPrestige_.end() ? prestige->second
                                             : GlobalData::playerInfo().call<double>("getCivilizationPrestige");
}

const std::vector<CivilizationController::Level>& CivilizationController::levels() const {
    if (levels_.empty()) {
        for (const auto& [id, entry] : getGroupByKey("reputation_level")) {
            const Dictionary row = entry.dictionary();
            const std::string range = row.text("reputation_point");
            // "100;300" or "100-300"; a leading minus is a sign.
            std::size_t cut = range.find(';');
            if (cut == range.npos) cut = range.find('-', 1);
            const bool isRange = cut != range.npos && cut + 1 < range.size();
            const double first = Value(range.substr(0, cut)).number();
            levels_.push_back(
                {row.integer("reputation_level"), first, isRange ? Value(range.substr(cut + 1)).number() : first, row});
        }
        std::stable_sort(levels_.begin(), levels_.end(),
                         [](const Level& a, const Level& b) { return a.level < b.level; });
    }
    return levels_;
}

const CivilizationController::Level* CivilizationController::levelOfPoints(double points) const {
    const auto& all = levels();
    if (all.empty()) return nullptr;
    if (points >= all.back().minPoint) return &all.back();
    const auto level = std::find_if(all.begin(), all.end(), [&](const Level& each) { return each.maxPoint > points; });
    return level == all.end() ? &all.front() : &*level;
}

const CivilizationController::Level* CivilizationController::find(int level) const {
    const auto& all = levels();
    const auto found = std::find_if(all.begin(), all.end(), [&](const Level& each) { return each.level == level; });
    return found == all.end() ? nullptr : &*found;
}

std::string CivilizationController::getBuildingCCBName() const {
    const Level* level = levelOfPoints(getCivilizationPrestige());
    return level ? level->row.text("building_ccb") : std::string();
}

int CivilizationController::getPrestigeBuildingHeight() const {
    constexpr int heights[] = {123, 130, 130, 160, 170};
    const std::string name = getBuildingCCBName();
    // The building's level stands in its layout's name.
    for (int level = 1; level <= 5; ++level) {
        if (name.find(std::to_string(level)) != name.npos) return heights[level - 1];
    }
    return heights[0];
}

bool CivilizationController::checkCanDonateItem() const {
    constexpr int kMoreDonationsEffect = 2285;
    const Level* level = levelOfPoints(getCivilizationPrestige());
    if (getCivilizationType() == 0 || !level) return false;
    const double limit =
        level->row.number("limit") * (1 + CCCommonUtilsForLua::getEffectValueByNum(kMoreDonationsEffect) / 100);
    if (limit <= GlobalData::playerInfo().get<double>("periodicLimit")) return false;
    const Dictionary items = getGroupByKey("reputation_donate");
    return std::any_of(items.begin(), items.end(), [](const auto& row) {
        return ToolController::getToolInfoForLua(row.second.dictionary().integer("itemid")).getCNT() > 0;
    });
}

int CivilizationController::getCurCivilizationPrestigeLevel() const {
    const Level* level = getCivilizationType() == 0 ? nullptr : levelOfPoints(getCivilizationPrestige());
    return level ? level->level : 0;
}

Dictionary CivilizationController::getReputationLevelDatabyLevel(int level) const {
    const Level* found = find(level);
    return found ? found->row : Dictionary();
}

std::string CivilizationController::getCivPrestigeNameByLevel(int level) const {
    const Level* found = find(level);
    if (!found) return {};
    const std::string second = found->row.text("value");
    return getLang(found->row.text("dialog")) + (second.empty() ? std::string() : getLang(second));
}

int CivilizationController::getCivPresigeLevelByType(int type) const {
    int highest = 0;
    for (const auto& [civilization, prestige] : allCivPrestige_) {
        if (type != 0 && type != civilization) continue;
        if (const Level* level = levelOfPoints(prestige)) highest = std::max(highest, level->level);
    }
    return highest;
}

std::string CivilizationController::getCivilizationNameByType(int type) {
    for (const auto& [id, row] : getGroupByKey("civilization")) {
        if (row.dictionary().integer("type") == type) return getLang(row.dictionary().text("name"));
    }
    return {};
}

std::string CivilizationController::getIconNameByLevel(int level) const {
    const Level* found = find(level);
    return found ? found->row.text("icon") : std::string();
}
