/*
 * Reads the fragments and the prestige that a hero asks for out of his row, and picks the screen
 * that leads to them.
 */
#include "game/hero/HeroRecruiting.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "game/civilization/CivilizationController.h"
#include "game/hero/HeroInfo.h"
#include "host/CommonConfig.h"
#include "host/LuaController.h"
#include "host/ToolController.h"

HeroFragments fragmentsOf(const NewHeroInfo& hero) {
    const auto parts = splitString(hero.field("need_pieces"), ";");
    // Any other shape leaves the item empty, and then enough() is false whatever the counts.
    if (parts.size() != 2) return {};
    return {parts[0], ToolController::getToolInfoForLua(parts[0]).getCNT(), Value(parts[1]).integer()};
}

int prestigeNeeded(const NewHeroInfo& hero) {
    // fieldNumber() gives 0 for an empty field too, so emptiness is tested first to keep a written
    // 0 apart.
    return hero.field("reputation_level").empty() ? 1 : hero.fieldNumber("reputation_level");
}

std::string prestigeName(int level) {
    const ReputationLevel* found = civilizations().getReputationLevelDatabyLevel(level);
    const std::string name = found ? getLang(found->dialog) : std::string();
    return name.empty() ? std::to_string(level) : name;
}

void showWhatHeroNeeds(const std::string& heroId, bool isOfCivilization, const std::string& fragmentId) {
    constexpr int kShopPage = 1;
    // The first match wins; when it comes to the last branch, an empty fragmentId opens nothing.
    if (isOfCivilization) civilizations().fireCommonEvent("openPrestigeMainView");
    else if (!CCCommonUtilsForLua::isFunOpenByKey("general_sale")) LuaController::openBagView(kShopPage);
    else if (!isFunOpenByKey("hero_get")) openFull("HeroBuyFragmentView", {heroId});
    else if (!fragmentId.empty()) openDialog("ItemGetMethodView", {fragmentId, heroId});
}
