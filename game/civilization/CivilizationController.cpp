/*
 * Keeps the prestige of the civilizations and derives levels, limits and the building's look from
 * it. initConfigData() empties the maps and asks the server; the answer comes back through
 * setAllCivPrestige(), as do later changes sent by the host as events. The player's own prestige
 * stands both in allCivPrestige_ and in PlayerInfo, so it should be changed through
 * setCivilizationPrestige(), which writes both. Limits are worked out at each call, so they follow
 * the current effects.
 */
#include "game/civilization/CivilizationController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "game/civilization/CivilizationCmd.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DynamicUpdateController.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

double effect(int number) { return CCCommonUtilsForLua::getEffectValueByNum(number); }

/// Offers to load the art of the player's civilization, when that of another one is there.
void checkRaceArt() {
    const int type = CivilizationController::getCivilizationType();
    // Type 0 is no civilization. RACETYPE() counts from 0 and the types from 1, so a RACETYPE() of
    // 2 fits type 3.
    if (type == 0 || CCCommonUtilsForLua::RACETYPE() + 1 == type) return;
    std::string step;
    // The tutorial's step is noted before its guide is removed, so that a refusal can bring the
    // player back to it.
    if (GuideController::isInTutorial()) {
        step = GuideController::getCurGuideID();
        GuideController::removeGuidView();
    }
    PopupViewController::removeAllPopupView();
    const auto reload = [] {
        PopupViewController::removeAllPopupView();
        DynamicUpdateController::ReloadGame();
    };
    // Holds its own copy of the step, since the dialog may be answered after this function has
    // returned.
    const auto goOn = [step] {
        if (!step.empty()) GuideController::setGuide(step);
    };
    YesNoDialog::show(getLang("5530020"), reload, {.no = goOn}).showCancelButton();
}

}  // namespace

void CivilizationController::initConfigData(const Dictionary& config) {
    if (config.has("civilization")) {
        const Dictionary group = config.dictionary("civilization");
        // k2 is a pair of item and number: "200;3" means three of item 200.
        const auto change = splitString(group.text("k2"), ";");
        m_changePercent = group.number("k1");
        m_changeNeedItemId = Value(pieceAt(change, 0)).integer();
        m_changeNeedItemNum = Value(pieceAt(change, 1)).integer();
        // A negative time counts as 0.
        prestigeDonateTipsTime_ = std::max(0.0, group.number("k5"));
        m_civilizationScoreLimit = group.number("k6");
    }
    // Emptied before asking, even without a config group. The answer then meets no old values, so
    // it isn't taken for a change.
    allCivPrestige_.clear();
    behaviorPrestige_.clear();
    getPrestigeDonateInfo();
}

// Entry for events known by name: some open a screen, others pass data in or ask a question.
// Unknown names do nothing.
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
        // The setting is optional; without data the screen opens with no arguments.
        openDialog("RaceSettingView_new", data ? Args{data.integer()} : Args{});
    } else if (newKey == "msg_reload_game_for_race") {
        if (data) checkRaceArt();
    } else if (!data.isDictionary()) {
        // The names below read or fill a dictionary, so other data must stop here.
        return;
    } else if (newKey == "synCivPrestige") {
        setAllCivPrestige(data.dictionary(), false);
    } else if (newKey == "checkCanDonateItem") {
        // The answer is written into the dictionary that came with the event, as text.
        data.dictionary().set("result", checkCanDonateItem() ? "1" : "0");
    } else if (newKey == "getPrestigeBuildingHeight") {
        data.dictionary().set("height", std::to_string(getPrestigeBuildingHeight()));
    }
}

bool CivilizationController::getFunOpen() { return isFunOpenByKey("civilization"); }

int CivilizationController::getCivilizationType() { return GlobalData::playerInfo().getCivilizationType(); }

void CivilizationController::setCivilizationType(int type) {
    GlobalData::playerInfo().setCivilizationType(type);
    // PlayerInfo has room for one prestige, that of the current civilization, so it has to change
    // along with the type.
    GlobalData::playerInfo().setCivilizationPrestige(getCivilizationPrestige(type));
}

// The map goes first; PlayerInfo fills in as long as the map has no entry for the player's
// civilization.
double CivilizationController::getCivilizationPrestige() const {
    const auto* known = findIn(allCivPrestige_, getCivilizationType());
    return known ? *known : GlobalData::playerInfo().getCivilizationPrestige();
}

double CivilizationController::getCivilizationPrestige(int type) const { return valueIn(allCivPrestige_, type); }

void CivilizationController::setCivilizationPrestige(double prestige) {
    // Without a civilization there is no entry to make, and only PlayerInfo takes the value.
    if (const int type = getCivilizationType()) allCivPrestige_[type] = prestige;
    GlobalData::playerInfo().setCivilizationPrestige(prestige);
}

double CivilizationController::getCivilizationScore() { return GlobalData::playerInfo().getCivilizationScore(); }

void CivilizationController::setCivilizationScore(double score) {
    GlobalData::playerInfo().setCivilizationScore(score);
}

double CivilizationController::getCivilizationScoreLimit() const {
    constexpr int kMore = 2282, kMorePercent = 2283;
    // The percentage works on the base limit alone; the fixed bonus is added afterwards and isn't
    // raised by it.
    return portion(m_civilizationScoreLimit, 100 + effect(kMorePercent)) + effect(kMore);
}

double CivilizationController::getNowDonate() { return GlobalData::playerInfo().get<double>("periodicLimit"); }

void CivilizationController::setNowDonate(double prestige) { GlobalData::playerInfo().set("periodicLimit", prestige); }

double CivilizationController::getDonateLimit() const {
    constexpr int kMorePercent = 2285;
    const ReputationLevel* level = getReputationLevelDatabyPoint(getCivilizationPrestige());
    // No matching level means a limit of 0, which makes checkCanDonateItem() refuse.
    return level ? portion(level->limit, 100 + effect(kMorePercent)) : 0;
}

double CivilizationController::getActionLimit() const {
    constexpr int kMore = 2275, kMorePercent = 2276;
    const ReputationLevel* level = getReputationLevelDatabyPoint(getCivilizationPrestige());
    // Without an action limit in the level the result is 0, and the fixed bonus doesn't count
    // either.
    if (!level || !level->action_limit) return 0;
    return portion(*level->action_limit, 100 + effect(kMorePercent)) + effect(kMore);
}

// True when the player has a civilization, is still below the limit and owns at least one of the
// items that can be donated. With a limit of 500 and 500 already donated it is false, whatever the
// player owns.
bool CivilizationController::checkCanDonateItem() {
    if (getCivilizationType() == 0 || getDonateLimit() <= getNowDonate()) return false;
    const Dictionary items = getGroupByKey("reputation_donate");
    return std::any_of(items.begin(), items.end(), [](const auto& row) {
        return ToolController::getToolInfoForLua(row.second.dictionary().integer("itemid")).getCNT() > 0;
    });
}

void CivilizationController::getPrestigeDonateInfo() { std::make_shared<PrestigeDonateInfoCmd>()->send(); }

// Takes over the sent records, gathers the differences for one hint and, for the player's own
// civilization, also updates PlayerInfo and the remembered level. Civilizations that aren't sent
// keep their values.
void CivilizationController::setAllCivPrestige(const Dictionary& sent, bool initial) {
    // An empty score means that none was sent, and the present one stays.
    if (!sent.text("civilization_score").empty()) setCivilizationScore(sent.integer("civilization_score"));
    std::string changes;
    for (const Dictionary& record : sent.array("prestiges").records()) {
        const int type = record.integer("civilization_type");
        const double prestige = record.number("civilization_prestige");
        behaviorPrestige_[type] = record.number("periodic_limit");
        // A civilization seen for the first time enters with the sent value, so its difference is
        // 0 and no gain is told.
        const auto [known, isNew] = allCivPrestige_.try_emplace(type, prestige);
        // Stores the new value and compares it with the old one: 300 known and 350 sent give a
        // change of 50.
        const double change = prestige - std::exchange(known->second, prestige);
        if (const std::string name = getCivilizationNameByType(type); change != 0 && !name.empty()) {
            changes += (changes.empty() ? "" : "\n") + name + getLang("190405") + ":" + (change > 0 ? "+" : "") +
                       CC_ITOA(change);
        }
        if (type != getCivilizationType()) continue;
        setCivilizationPrestige(prestige);
        rememberLevel(type);
    }
    // The first load is silent; later changes appear together, one line for each civilization.
    if (!initial && !changes.empty()) LuaController::flyHint(changes);
}

// Keeps the highest level reached, for each player and civilization apart, and announces a rise.
// The level is read from the current civilization, so the argument must be that one.
void CivilizationController::rememberLevel(int civilization) const {
    const int level = getReputaTionLevelByPoint(getCivilizationPrestige());
    const std::string key = GlobalData::playerInfo().uid() + "_updateCivLevel_" + std::to_string(civilization);
    const std::string known = KeyValueStore::text(key);
    // With 4 stored, a fall to 2 changes nothing, and the way back to 4 isn't announced again.
    if (!known.empty() && Value(known).integer() >= level) return;
    // With nothing stored yet, the level is noted without being announced.
    if (!known.empty()) CCSafeNotificationCenter::postNotification(kCivilizationRose, level);
    KeyValueStore::set(key, std::to_string(level));
}

int CivilizationController::getCurCivilizationPrestigeLevel() const {
    return getCivilizationType() == 0 ? 0 : getReputaTionLevelByPoint(getCivilizationPrestige());
}

// Type 0 asks for the highest level among all known civilizations. The result is 0 when no entry
// matches.
int CivilizationController::getCivPresigeLevelByType(int type) const {
    int highest = 0;
    for (const auto& [civilization, prestige] : allCivPrestige_) {
        if (type == 0 || type == civilization) highest = std::max(highest, getReputaTionLevelByPoint(prestige));
    }
    return highest;
}

std::string CivilizationController::getBuildingCCBName() const {
    const ReputationLevel* level = getReputationLevelDatabyPoint(getCivilizationPrestige());
    return level ? level->building_ccb : std::string();
}

int CivilizationController::getPrestigeBuildingLevel() const {
    // The building's level stands only in its layout's name.
    const std::string name = getBuildingCCBName();
    // The lowest digit found wins, so a layout name must not contain another digit from 1 to 5
    // below its level: with both 1 and 3 in it, the level would be 1.
    for (int level = 1; level <= 5; ++level) {
        if (name.find(std::to_string(level)) != name.npos) return level;
    }
    // A name without such a digit, or an empty one when there is no level, counts as level 1.
    return 1;
}

int CivilizationController::getPrestigeBuildingHeight() const {
    constexpr int heights[] = {123, 130, 130, 160, 170};
    // The level lies between 1 and 5, so the index stays within the five heights: level 4 gives
    // 160. A further level needs a height here as well as a longer search above.
    return heights[getPrestigeBuildingLevel() - 1];
}
