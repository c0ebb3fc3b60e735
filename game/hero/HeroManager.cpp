#include "game/hero/HeroManager.h"

#include "CommonLib/Config.h"
#include "CommonLib/Random.h"
#include "CommonLib/Request.h"

HeroManager& HeroManager::getInstance() {
    static HeroManager manager;
    return manager;
}

void HeroManager::initHeroInfoFromXML() {
    if (!heroes_.empty()) return;
    for (const auto& [id, row] : getGroupByKey("general_base")) heroes_[id].fields = row.dictionary().copy();
}

void HeroManager::initHeroInfo(const Dictionary& data) {
    for (const Value& entry : data.array("generallist")) {
        const Dictionary sent = entry.dictionary();
        const auto hero = heroes_.find(sent.text("id"));
        if (hero == heroes_.end()) continue;
        hero->second.obtain = true;
        if (sent.has("state")) hero->second.state = static_cast<HeroState>(sent.integer("state"));
        for (const auto& [key, value] : sent) hero->second.fields.set(key, value);
    }
    if (data.has("generalBuyList")) {
        buyCounts_.clear();
        for (const Value& entry : data.array("generalBuyList")) {
            const Dictionary bought = entry.dictionary();
            HeroBuyCounts& counts = buyCounts_[bought.text("generalId")];
            for (std::size_t i = 0; i < counts.size(); ++i) {
                counts[i] = bought.integer("buyCountType" + std::to_string(i + 1), -1);
            }
        }
    }
}

void HeroManager::initPrisonerInfo(const Dictionary& data) {
    if (!data.has("prisonlist")) return;
    prisoners_.clear();
    for (const Value& prisoner : data.array("prisonlist")) prisoners_.push_back(prisoner.dictionary());
}

void HeroManager::initHeroDataConfigData(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    const Dictionary office = config.dictionary("general_official");
    settings_.officeMultipliers = {office.number("k2"), office.number("k3"), office.number("k4")};
    settings_.buy = config.dictionary("general_buy");
    const Dictionary refine = config.dictionary("general_random_effect");
    settings_.refineMaximum = refine.integer("k4");
    settings_.refineColours = refine.text("k7");
    settings_.refinesUsed = login.dictionary("mixedInfo").integer("generalRefineCount");
}

void HeroManager::purge() { *this = {}; }

const HeroBuyCounts* HeroManager::getBuyCounts(const std::string& heroId) const {
    const auto counts = buyCounts_.find(heroId);
    return counts == buyCounts_.end() ? nullptr : &counts->second;
}

void HeroManager::saveSkillForUse(int heroId, std::string skillId, int resourceKind) {
    savedSkill_ = {heroId, std::move(skillId), resourceKind};
}

void HeroManager::useHeroSkillBySaveData(const Dictionary& data) {
    if (savedSkill_.skillId.empty()) return;
    Dictionary params{{"id", savedSkill_.heroId}, {"skillId", savedSkill_.skillId}};
    if (data.has("points")) {
        constexpr int kWoodOrIron = 5;
        // Either kind of skill brings one of two resources, with equal chance.
        params.set("points", Array{data["points"]});
        params.set("resType", 2 * randomBelow(2) + (savedSkill_.resourceKind == kWoodOrIron ? 0 : 1));
    }
    request("newgeneral.skilluse", params);
}
