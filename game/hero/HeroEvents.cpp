// Host events, pushes and login steps of the heroes.
#include <algorithm>

#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

namespace {

// Opens the grave only if at least one hero is dead; otherwise a hint takes the place of an empty
// page. The search stops at the first dead hero.
void openGrave() {
    const bool someDead = std::ranges::any_of(heroes().getHeroInfo(),
                                              [](const auto& hero) { return hero.second->state == HeroState::Dead; });
    if (someDead) {
        openSelf("HeroGraveView");
    } else {
        CCCommonUtilsForLua::flyHint(getLang("164934"));
    }
}

// As with the grave, an empty list of prisoners gives a hint instead of a page.
void openPrison() {
    if (heroes().getPrisonerInfo().empty()) {
        CCCommonUtilsForLua::flyHint(getLang("164933"));
    } else {
        openSelf("HeroPrisonView");
    }
}

// Ties event names to what they open. "open_HeroMainView" and "open_NewHeroListView" lead to the
// same page, the first with entrance 1, the second with the entrance from its data. "useHeroSkill"
// opens nothing: it brings the chosen tile for a skill that the manager has kept.
const EventRows events{
    {"open_HeroMainView", ignoringData<[] { openFull("NewHeroListView", {1}); }>},
    {"open_HeroGraveView", ignoringData<openGrave>},
    {"open_HeroPrisonView", ignoringData<openPrison>},
    {"open_NewHeroListView",
     withData<[](const Dictionary& data) { openFull("NewHeroListView", {data.integer("entrance")}); }>},
    {"open_HeroSkillView", opensFull<"HeroSkillView">},
    {"open_HeroGarrisonView", opensFullWithData<"HeroGarrisonView">},
    {"open_NewHeroCleanView", opensDialog<"HeroTowerCleanPopupView">},
    {"useHeroSkill", withData<[](const Dictionary& data) { heroes().useHeroSkillBySaveData(data); }>},
    {"open_HeroGetRotate", opensFull<"HeroGetRotateView">},
    {"onHeroGarrisonViewNew", opensFull<"HeroGarrisonView_new">},
};

// Hero pushes go through the same initHeroInfo() as the login and the reply to a used skill, so a
// change there affects all three.
const PushRows pushes{
    {"push.general.info", withData<[](const Dictionary& data) { heroes().initHeroInfo(data); }>},
    {"push.general.prison",
     [](const Value& data, std::string_view) {
         // Stored first, then announced, so that observers find the new prisoners.
         heroes().initPrisonerInfo(data.dictionary());
         CCSafeNotificationCenter::postNotification(kPrisonersChanged);
     }},
};

// The hero records are built without the login data; the other three steps read their part from
// it.
const LoginRows steps{
    {LoginStep::HeroRecords, [](const Dictionary&) { heroes().initHeroInfoFromXML(); }},
    {LoginStep::Heroes, [](const Dictionary& login) { heroes().initHeroInfo(login); }},
    {LoginStep::HeroPrisoners, [](const Dictionary& login) { heroes().initPrisonerInfo(login); }},
    {LoginStep::HeroSettings, [](const Dictionary& login) { heroes().initHeroDataConfigData(login); }},
};

}  // namespace
