/*
 * Reads the terms of the second talent page from row 99006, and asks before a page is used for
 * gold. A page without a raised talent ends in a message; for others askToPay gets the price and a
 * condition, and calls `use` when it is paid.
 */
#include "game/skill/TalentPages.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/skill/SkillController.h"
#include "host/CommonConfig.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

std::string setting(const char* name) { return fieldOf("99006", name); }
int price() { return static_cast<int>(tonumber(setting("k2"))); }

// One talent of level 1 or more in any tree is enough; a page whose talents are all at 0 counts as
// empty.
bool hasTalents(const LordInfo& lord, int page) {
    const Dictionary trees = lord.generalSkillMaps().dictionary(std::to_string(page));
    return std::any_of(trees.begin(), trees.end(), [](const auto& tree) {
        const Dictionary talents = tree.second.dictionary();
        return std::any_of(talents.begin(), talents.end(),
                           [](const auto& talent) { return GeneralSkillInfo(talent.second).level() > 0; });
    });
}

}  // namespace

int talentPages::neededSvip() { return static_cast<int>(tonumber(setting("k1"))); }
bool talentPages::isVersionNewEnough() { return CCCommonUtilsForLua::checkVersion(setting("k3")); }
bool talentPages::areTwoOffered() {
    // Both must hold. With a needed level of 5, level 5 is enough.
    return neededSvip() <= GlobalData::playerInfo().SVIPLevel() && isVersionNewEnough();
}

void talentPages::askToUse(const Object* screen, int page, std::function<void()> use) {
    const LordInfo lord = SkillController::getGeneralInfo();
    if (!lord) return;
    if (!hasTalents(lord, page)) {
        YesNoDialog::showYesDialog(getLang("137655"));
        return;
    }
    // Text, price and condition are functions, so they can be read anew while the question is
    // open. The condition fails once the page is in use, so that nobody pays for what he already
    // has.
    askToPay(screen, {.text = [] { return getLang("137656", price()); },
                      .price = price,
                      .holds = [page] { return SkillController::getGeneralInfo().curMapIdx() != page; },
                      .pay = [use = std::move(use)](int) { use(); }});
}
