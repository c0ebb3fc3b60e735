// How the growth manual counts what the player has.
#include <algorithm>
#include <cctype>
#include <cmath>
#include <string>

#include "CommonLib/Format.h"
#include "game/HighTech/HighTechController.h"
#include "game/controller/EquipmentController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/hero/HeroManager.h"
#include "game/manual/ManualManager.h"
#include "host/ArmedRankController.h"
#include "host/DragonController.h"
#include "host/KnightTitleController.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

// Sites 0 to 5 make up the suit; site 6 comes after them and is rated by itself, so suitWeight
// never reaches it.
constexpr int kSuitSites = 6, kCrystalSite = 6;

double scienceLevels() {
    double sum = 0;
    for (const auto& [id, science] : GlobalData::object().get<HostRef>("scienceInfo").get<Dictionary>("infoMap"))
        sum += HostRef(science).get<int>("scienceLv");
    return sum;
}

double highTechLevels() {
    double sum = 0;
    for (const auto& [id, research] : sciences().getHighTechInfo()) sum += research.level;
    return sum;
}

/// What the lord wears on a site; empty for nothing.
EquipInfo wornOn(int site) {
    const std::string uuid = EquipmentController::FindOnEquipBySite(site, "");
    return uuid.empty() ? EquipInfo() : EquipmentController::getMyEquipInfoByUuid(uuid);
}

double suitWeight() {
    double sum = 0;
    for (int site = 0; site < kSuitSites; ++site) {
        // An empty site tests false and adds nothing.
        if (const EquipInfo piece = wornOn(site)) sum += piece.getWeight();
    }
    return sum;
}

double dragonLevels() {
    double sum = 0;
    for (const Value& uuid : DragonController::getDragonTotalUuid())
        sum += DragonController::getDragonInfoByUuid(uuid.text()).getLevel();
    return sum;
}

/// A badge's picture tells its level, and each level is worth two of the one below.
double badgeValue(const ItemId& badge) {
    // The first run of digits in the picture's name is the level: "badge_3_2.png" gives 3 and so
    // 2^2 = 4, level 1 gives 1, and a name without digits gives 0.
    const std::string icon = ToolController::getToolInfoByIdForLua(badge).get<std::string>("icon");
    // std::isdigit takes only the values of unsigned char and EOF; a plain char may be negative,
    // hence the parameter type.
    const auto isDigit = [](unsigned char letter) { return std::isdigit(letter) != 0; };
    const auto first = std::find_if(icon.begin(), icon.end(), isDigit);
    const std::string level(first, std::find_if_not(first, icon.end(), isDigit));
    return level.empty() ? 0 : std::exp2(Value(level).number() - 1);
}

double badgeValues() {
    const int worn = KnightTitleController::getCurrentOnId();
    // An id of 0 or less stands for no title worn, so there are no badges to look up.
    if (worn <= 0) return 0;
    double sum = 0;
    for (const Value& badge : KnightTitleController::getKnightInfoById(worn).mateVec()) sum += badgeValue(badge);
    return sum;
}

double heroLevels() {
    double sum = 0;
    for (const auto& [id, hero] : heroes().getHeroInfo()) sum += hero->level;
    return sum;
}

}  // namespace

// Each kind counts on a scale of its own, so the result only means something beside the "k1" of
// the matching rules, as getSystemStars uses it.
double manualValue(ManualSystem system) {
    switch (system) {
        case MANUAL_TECH: return scienceLevels();
        case MANUAL_HIGH_T: return highTechLevels();
        case MANUAL_SUIT: return suitWeight();
        case MANUAL_DRAGON_C: return tonumber(wornOn(kCrystalSite).getCost());
        case MANUAL_DRAGON: return dragonLevels();
        case MANUAL_DRAGON_L: return badgeValues();
        case MANUAL_LORD: return GlobalData::playerInfo().level();
        case MANUAL_MILITARY_R: return ArmedRankController::getArmedRankInfo().getLevel();
        case MANUAL_VIP: return GlobalDataCtr::getPlayerVipLevel();
        case MANUAL_HERO: return heroLevels();
    }
    // Reached for a number from the configuration that no case names. With no default above, a
    // compiler can warn when an enumerator is added and not counted.
    return 0;
}
