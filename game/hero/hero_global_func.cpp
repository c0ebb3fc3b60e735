// What the host asks about heroes. Before the login data has come there is nothing to say.
#include "CommonLib/Config.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Tables.h"
#include "game/hero/HeroInsults.h"
#include "game/hero/HeroManager.h"

namespace {

constexpr int kCastleOffice = 53830;
constexpr int kWallOffice = 53833;

const HeroTable& roster() { return heroes().getHeroInfo(); }

// An empty roster gives an empty Value, but a filled one in which nobody fits gives an empty
// array, so the host can tell the two cases apart.
template <class Wanted>
Value idsOf(const Wanted& wanted) {
    if (roster().empty()) return {};
    Array ids;
    for (const auto& [id, hero] : roster()) {
        if (hero->isObtain() && wanted(*hero)) ids.add(id);
    }
    return ids;
}

/// The hero shown on a building; empty for none.
std::string getHeroIdByBuildingKey(const std::string& buildingKey) {
    if (roster().empty() || buildingKey.empty()) return {};
    if (isFunOpenByKey("general_official")) {
        // The first six characters tell the kind of building: "400000012" gives "400000" and so
        // the castle's office. Other kinds get 0, which the loop below never matches.
        const std::string type = buildingKey.substr(0, 6);
        const int office = type == "400000" ? kCastleOffice : type == "419000" ? kWallOffice : 0;
        for (const HeroOffice& held : heroes().getHeroOfficeInfo()) {
            if (office != 0 && held.row.integer("id") == office && !held.master.empty()) return held.master;
        }
        // Once offices are open, only they decide; the search for a garrison below is for the time
        // before that.
        return {};
    }
    for (const auto& [id, hero] : roster()) {
        if (hero->state == HeroState::Garrison && hero->buildUuid == buildingKey) return id;
    }
    return {};
}

/// The free refines as they were last counted.
Value getHeroXlRefineData() {
    const HeroManager::Settings& settings = heroes().settings();
    if (roster().empty()) return {};
    // A day that was never set goes out as an empty Value and not as 0.
    const Value day = settings.refineDay > 0 ? Value(settings.refineDay) : Value();
    return luaToDict({{"generalRefineCanUse", settings.refinesLeft}, {"refineCountTime", day}});
}

/// Owned heroes who are free to march.
Value getCanMarchHeroId() {
    return idsOf([](const NewHeroInfo& hero) { return hero.state == HeroState::Free; });
}
Value getAllHeroId() {
    return idsOf([](const NewHeroInfo&) { return true; });
}

/// A copy of a hero's record, without what refining keeps.
Value getHeroInfoById(const Value& heroId) {
    if (roster().empty()) return {};
    const auto hero = heroId.isText() ? roster().find(heroId.text()) : roster().end();
    if (hero == roster().end()) return Dictionary();
    Dictionary record = hero->second->toDictionary();
    // The three keys go from the local record only, after it has been built, so the hero keeps his
    // refining data.
    for (const char* refining : {"effect", "propertyList", "canbackrefinepropertylist"}) record.remove(refining);
    return record;
}

void addHeroExperience(const Value& heroId, const Value& itemUuid, const Value& count) {
    // While the roster is empty the call is dropped without a word to the host.
    if (!roster().empty()) heroes().addHeroExp(heroId.integer(-1), itemUuid.text(), count.integer(-1));
}

// The host calls by these texts, so a function can be renamed here only if its text stays.
const HostFunctionRows functions{
    {"getHeroIdByBuildingKey", answers<&getHeroIdByBuildingKey>},
    {"getHeroXlRefineData", answers<&getHeroXlRefineData>},
    {"getCanMarchHeroId", answers<&getCanMarchHeroId>},
    {"getAllHeroId", answers<&getAllHeroId>},
    {"getHeroInfoById", answers<&getHeroInfoById>},
    {"addHeroExperience", answers<&addHeroExperience>},
    {"getHeroInsultAnimation", answers<&getHeroInsultAnimation>},
    {"getHeroEffectValue", answers<&getHeroEffectValue>},
};

}  // namespace
