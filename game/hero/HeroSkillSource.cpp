// The heroes' skills among all that the player can use.
#include "CommonLib/Format.h"
#include "game/hero/HeroManager.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillUse.h"

namespace {

NewHeroActiveSkillInfo skillOf(const std::string& id) { return heroes().getActiveSkillInfoById(id); }

activeSkills::Status statusOf(const std::string& id) {
    const NewHeroActiveSkillInfo skill = skillOf(id);
    // Asked first, because the end times are 0 for a skill not learned and couldn't tell it from
    // one that has run out.
    if (!skill.isObtain()) return {activeSkills::State::NotLearned};
    return activeSkills::running(skill.getActEndtime(), skill.getCDEndTime(), getTimeStamp());
}

void learn(const std::string& id) {
    const NewHeroActiveSkillInfo skill = skillOf(id);
    // A skill whose hero can't be found opens nothing.
    if (skill.getHeroInfo()) skillUse::openInstead("HeroTalentView", {skill.getHeroId(), id});
}

// Built at static initialization. The entries are functions that call heroes() when they are
// invoked, so building the source doesn't touch the hero data.
const activeSkills::Source source({
    .owner = SkillOwner::Hero,
    .ids = [] { return heroes().getAllActiveSkillIds(); },
    .statusOf = statusOf,
    .descriptionOf = [](const std::string& id) { return skillOf(id).getDesStr(); },
    .use = [](const std::string& id) { return skillOf(id).useBy(skillOf(id).getHeroId()); },
    .learn = learn,
});

}  // namespace
