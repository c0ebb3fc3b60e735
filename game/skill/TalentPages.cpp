#include "game/skill/TalentPages.h"

#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/command/TalentCommands.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillType.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

std::string setting(const char* name) { return CCCommonUtilsForLua::getPropById("99006", name); }
int price() { return static_cast<int>(tonumber(setting("k2"))); }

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
    return neededSvip() <= GlobalData::playerInfo().SVIPLevel() && isVersionNewEnough();
}

bool talentPages::canSwitch() { return GlobalData::playerInfo().vipEndTime() > getWorldTime(); }

void talentPages::askToUse(const Object* screen, int page, std::function<void(const Dictionary&)> done) {
    const LordInfo lord = SkillController::getGeneralInfo();
    if (!lord) return;
    if (GeneralManager::checkSkillActivating(kDuel)) return CCCommonUtilsForLua::flyHint(getLang("167018"));
    if (!canSwitch()) return CCCommonUtilsForLua::flyHint(getLang("talent_page_needs_vip"));
    if (!hasTalents(lord, page)) {
        YesNoDialog::show(getLang("137655"));
        return;
    }
    askToPay(screen, {.text = [] { return getLang("137656", price()); },
                      .price = price,
                      .holds =
                          [page] {
                              return canSwitch() && SkillController::getGeneralInfo().curMapIdx() != page &&
                                     !GeneralManager::checkSkillActivating(kDuel);
                          },
                      .pay =
                          [page, done = std::move(done)](int) {
                              std::make_shared<GeneralSkillSwitchCommand>(SkillController::getGeneralInfo().uuid(),
                                                                          page, done)
                                  ->send();
                              sendAdjustStatistic("SwitchSkillPage", Dictionary{{"which", page + 1}});
                          }});
}
