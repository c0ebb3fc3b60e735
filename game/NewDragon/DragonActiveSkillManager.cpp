#include "game/NewDragon/DragonActiveSkillManager.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "engine/Press.h"
#include "game/skill/SkillNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"

void DragonActiveSkillManager::initData(const Dictionary& login) {
    const Dictionary dragon = login.dictionary("dataConfig").dictionary("dragon");
    if (!dragon.has("k3")) return;
    itemExperience_.clear();
    for (const std::string& entry : splitString(dragon.text("k3"), "|")) {
        const auto fields = splitString(entry, ";");
        if (fields.size() == 3) itemExperience_[Value(fields[1]).integer()] = Value(fields[2]).number();
    }
}

void DragonActiveSkillInfo::takeState(const Dictionary& state) {
    constexpr double kNever = 3000000000;
    isUnlocked_ = true;
    level_ = state.integer("level", level_);
    actEnd_ = state.number("actTime") / 1000;
    restEnd_ = state.number("endTime") / 1000;
    if (restEnd_ > kNever) restEnd_ = 0;
}

int DragonActiveSkillInfo::getLevel() const {
    const int first = Value(CCCommonUtilsForLua::getPropById(id_, "init_lv")).integer(1);
    return isUnlocked_ ? level_ : first;
}

std::string DragonActiveSkillInfo::getDescriptionByLevel(int level) const {
    const auto number = [&](const char* name) { return tonumber(CCCommonUtilsForLua::getPropById(id_, name)); };
    const double above = std::max(0.0, level - number("init_lv"));
    return getLang(CCCommonUtilsForLua::getPropById(id_, "desc"), number("desc_num") + number("desc_num_add") * above);
}

DragonObject DragonActiveSkillInfo::getDragonInfo() const {
    return DragonController::getDragonInfoByDragonBaseId(CCCommonUtilsForLua::getPropById(id_, "born_dragon"));
}

/// True once the skills are known.
bool DragonActiveSkillManager::fetch() {
    if (std::exchange(isAsked_, true)) return hasArrived_;
    const Press nobodys = Press::none();
    request("dragonskill.openUi", {}, [](const Dictionary& reply) {
        auto& manager = getInstance();
        manager.skills_.clear();
        for (const auto& [id, row] : getGroupByKey("dragon_skill")) {
            if (tonumber(row.dictionary()["type"]) >= 10) manager.skills_.emplace(id, DragonActiveSkillInfo(id));
        }
        for (const Value& entry : reply.array("dragonTalentSkill")) {
            const Dictionary state = entry.dictionary();
            const auto skill = manager.skills_.find(state.text("skillid"));
            if (skill != manager.skills_.end()) skill->second.takeState(state);
        }
        manager.hasArrived_ = true;
        CCSafeNotificationCenter::postNotification(kDragonSkillsArrived);
    });
    return hasArrived_;
}

std::vector<std::string> DragonActiveSkillManager::getOwnDragonActiveSkillIds() {
    std::vector<std::string> ids;
    if (!fetch()) return ids;
    for (const auto& [id, skill] : skills_) {
        const DragonObject dragon = skill.getDragonInfo();
        if (dragon && dragon.getState() == DragonState::Normal) ids.push_back(id);
    }
    return ids;
}

const DragonActiveSkillInfo* DragonActiveSkillManager::getDataById(const std::string& skillId) {
    if (!fetch()) return nullptr;
    const auto skill = skills_.find(skillId);
    return skill == skills_.end() ? nullptr : &skill->second;
}

void DragonActiveSkillManager::startUseSkill(const std::string& skillId) {
    const std::string dragon = CCCommonUtilsForLua::getPropById(skillId, "born_dragon");
    request("dragonskill.use", {{"skillId", skillId}, {"id", dragon}}, [skillId](const Dictionary& reply) {
        const Dictionary state = reply.dictionary("skillInfo");
        auto& skills = getInstance().skills_;
        if (const auto skill = skills.find(state.text("skillid")); skill != skills.end()) skill->second.takeState(state);
        CCSafeNotificationCenter::postNotification(kDragonSkillUsed, skillId);
    });
}
