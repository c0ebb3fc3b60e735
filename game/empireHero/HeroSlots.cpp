/*
 * Handles a touch on a hero slot: an open slot goes to the hero picker, a locked one to a question
 * about the research behind it. The caller decides which of the two applies.
 */
#include "game/empireHero/HeroSlots.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "game/empireHero/EmpireHeroBattleSelectHeroView.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

namespace {

struct Research {
    HeroSlotScience kind;
    /// The question.
    const char* text;
};

Research researchFor(EmpireHeroSelectType use) {
    switch (use) {
        case EmpireHeroSelectType::Battle: return {HeroSlotScience::Battle, "700378"};
        case EmpireHeroSelectType::Garrison: return {HeroSlotScience::Garrison, "700379"};
        default: return {HeroSlotScience::Appoint, "700380"};
    }
}

void openResearch(int science) {
    const std::string tab = fieldOf(science, "tab");
    // Only a tab written in digits alone is turned into a number; an empty or other text opens
    // nothing.
    if (tab.empty() || tab.find_first_not_of("0123456789") != std::string::npos) return;
    LuaController::openPopViewInLua(
        {{"name", "startScienceGuide"}, {"type", Value(tab).integer()}, {"needScience", science}});
}

}  // namespace

void chooseHero(EmpireHeroSelectType use, const HeroPicks& picks, int slot, std::function<void(int)> chosen) {
    const auto picker = EmpireHeroBattleSelectHeroView::create(
        use, picks.at(slot),
        [chosen = std::move(chosen)](int heroId) {
            // The hero is looked up again by the id that the picker reports, so an unknown or
            // unowned one never reaches `chosen`.
            const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
            if (hero && hero->isObtain()) chosen(heroId);
        },
        picks);
    PopupViewController::addPopupView(picker);
}

void offerSlotResearch(EmpireHeroSelectType use) {
    if (!isFunOpenByKey("new_heroscience")) {
        CCCommonUtilsForLua::flyHint(getLang("102192"));
        return;
    }
    const Research research = researchFor(use);
    const int science = EmpireHeroManager::getHeroScienceIdByType(research.kind);
    // Without a positive id there is no research to offer, and no question is asked.
    if (science <= 0) return;
    YesNoDialog::show(getLang(research.text), [science] { openResearch(science); }).setYesButtonTitle("108865");
}
