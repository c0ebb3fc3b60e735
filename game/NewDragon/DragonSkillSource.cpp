// The dragons' skills among all that the player can use.
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonCave.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillUse.h"

namespace {

const DragonActiveSkillInfo* skillOf(const std::string& id) { return dragonTalents().getDataById(id); }

std::vector<std::string> ids() {
    // Asked in any case: the first question fetches them.
    std::vector<std::string> ids = dragonTalents().getOwnDragonActiveSkillIds();
    return isFunOpenByKey("dragon_talentskill") ? ids : std::vector<std::string>();
}

activeSkills::Status statusOf(const std::string& id) {
    const DragonActiveSkillInfo* skill = skillOf(id);
    if (!skill) return {};
    if (!skill->getIsUnLocked()) return {activeSkills::State::NotLearned};
    return activeSkills::running(skill->getActEndTime(), skill->getCDEndTime(), getTimeStamp());
}

std::string descriptionOf(const std::string& id) {
    const DragonActiveSkillInfo* skill = skillOf(id);
    return skill ? skill->getDescriptionByLevel(skill->getLevel()) : std::string();
}

void learn(const std::string& id) {
    const DragonActiveSkillInfo* skill = skillOf(id);
    const DragonObject dragon = skill ? skill->getDragonInfo() : DragonObject();
    if (!dragon) return;
    const NodePtr cave = skillUse::openInstead("DragonCave_New", {Dictionary{{"uuid", dragon.getUuid()}}});
    if (const auto pages = std::dynamic_pointer_cast<DragonCave>(cave)) pages->OnClicktalent();
}

const activeSkills::Source source({
    .owner = SkillOwner::Dragon,
    .ids = ids,
    .statusOf = statusOf,
    .descriptionOf = descriptionOf,
    .use =
        [](const std::string& id) {
            dragonTalents().startUseSkill(id);
            return true;
        },
    .learn = learn,
});

}  // namespace
