#include "game/hero/HeroManager.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Random.h"
#include "CommonLib/Request.h"
#include "game/utility/gameConst.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/SoundController.h"
#include "host/ToolController.h"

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

int HeroManager::levelOf(const std::string& heroId) const {
    const auto hero = heroes_.find(heroId);
    return hero == heroes_.end() ? 0 : hero->second.fields.integer("level");
}

bool HeroManager::addHeroExp(int heroId, const std::string& goodUuid, int count) {
    if (heroId <= 0 || goodUuid.empty() || count < 1) return false;
    SoundController::playEffects("ui_exp_v7");
    request("newgeneral.addexp", {{"id", heroId}, {"goods", goodUuid}, {"count", count}},
            [id = std::to_string(heroId)](const Dictionary& reply) { getInstance().onExpAdded(id, reply); });
    return true;
}

void HeroManager::onExpAdded(const std::string& heroId, const Dictionary& reply) {
    const int before = levelOf(heroId);
    initHeroInfo(reply);
    const int level = levelOf(heroId);
    const Dictionary left = reply.dictionary("expitem");
    if (const ToolInfo tool = ToolController::getToolInfoForLua(left["itemId"])) {
        const double used = tool.getCNT() - left.number("count");
        const std::string exp = CC_CMDITOA(used * tonumber(tool.para2()));
        const std::string name = CCCommonUtilsForLua::getNameById(heroId);
        tool.setCNT(left.integer("count"));
        const bool rose = before > 0 && level > before;
        CCCommonUtilsForLua::flyHint("", "", rose ? getLang("169731", name, exp, level) : getLang("169730", name, exp));
        CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA, left.integer("itemId"));
    }
    CCSafeNotificationCenter::postNotification("hero_info_refresh");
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
