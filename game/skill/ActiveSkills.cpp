#include "game/skill/ActiveSkills.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/hero/HeroManager.h"
#include "game/skill/SkillController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"

namespace {

using activeSkills::State;
using activeSkills::Status;

Status running(double effectEnd, double restEnd, double now) {
    if (effectEnd > now) return {State::Active, effectEnd - now};
    if (restEnd > now) return {State::Resting, restEnd - now};
    return {State::Ready};
}

Status statusOfLord(const std::string& id) {
    const LordInfo lord = SkillController::getGeneralInfo();
    if (!lord) return {};
    if (!lord.hasLearned(id)) return {State::NotLearned};
    const SkillCDInfo times = GeneralManager::getSkillCDInfoById(id);
    const double now = getWorldTime(), rest = times.endTime();
    // The server tells no end of it: it is over with its rest.
    if (id == kCallToBattle && rest != 0 && rest < now && times.stat() != 0) times.setStat(0);
    Status status = running(rest != 0 ? times.effectEndTime() : 0, rest, now);
    status.isOn = isSwitched(id) && times.stat() == 1;
    return status;
}

}  // namespace

Status activeSkills::statusOf(const std::string& id) {
    switch (skillOwner(id)) {
        case SkillOwner::Lord: return statusOfLord(id);
        case SkillOwner::Dragon: {
            const DragonActiveSkillInfo* skill = DragonActiveSkillManager::getInstance().getDataById(id);
            if (!skill) return {};
            return skill->getIsUnLocked() ? running(skill->getActEndTime(), skill->getCDEndTime(), getTimeStamp())
                                          : Status{State::NotLearned};
        }
        case SkillOwner::Hero: {
            const NewHeroActiveSkillInfo skill = HeroManager::getInstance().getActiveSkillInfoById(id);
            return skill.isObtain() ? running(skill.getActEndtime(), skill.getCDEndTime(), getTimeStamp())
                                    : Status{State::NotLearned};
        }
        default: return {};
    }
}

std::string activeSkills::nameOf(const std::string& id) {
    return getLang(CCCommonUtilsForLua::getPropById(id, "name"));
}

std::string activeSkills::descriptionOf(const std::string& id) {
    switch (skillOwner(id)) {
        case SkillOwner::Lord: return skillDescription(id);
        case SkillOwner::Hero: return HeroManager::getInstance().getActiveSkillInfoById(id).getDesStr();
        case SkillOwner::Dragon: {
            const DragonActiveSkillInfo* skill = DragonActiveSkillManager::getInstance().getDataById(id);
            return skill ? skill->getDescriptionByLevel(skill->getLevel()) : std::string();
        }
        default: return {};
    }
}

std::string activeSkills::pictureOf(const std::string& id) {
    const std::string frame = CCCommonUtilsForLua::getPropById(id, "icon") + ".png";
    return CCLoadSprite::getSF(frame) ? frame : "dragon_skill_1.png";
}

std::vector<std::string> activeSkills::ofLord() {
    std::vector<std::pair<double, std::string>> rows;
    for (const auto& [id, value] : getGroupByKey("sk")) {
        const Dictionary row = value.dictionary();
        if (tonumber(row["type"]) >= static_cast<int>(SkillType::World))
            rows.emplace_back(tonumber(row["activeskill_index"]), id);
    }
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& one, const auto& other) { return one.first < other.first; });
    std::vector<std::string> ids;
    for (auto& [index, id] : rows) ids.push_back(std::move(id));
    return ids;
}

std::vector<std::string> activeSkills::all() {
    std::vector<std::string> ids = ofLord();
    const auto add = [&](const std::vector<std::string>& more) { ids.insert(ids.end(), more.begin(), more.end()); };
    // Asked in any case: the first question fetches them.
    const auto ofDragons = DragonActiveSkillManager::getInstance().getOwnDragonActiveSkillIds();
    if (isFunOpenByKey("dragon_talentskill")) add(ofDragons);
    add(HeroManager::getInstance().getAllActiveSkillIds());
    std::stable_partition(ids.begin(), ids.end(), isObtained);
    return ids;
}
