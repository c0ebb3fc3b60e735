/*
 * Answers what the drawing of a talent tree asks: levels, points, and which talents are open.
 * level() reads the caller's preview if there is one and the hero's own levels otherwise;
 * isMastered compares it with `max_lv`, and isLearnable asks isMastered about the talents that
 * lead to a skill. Nothing is cached, so a changed level counts from the next call on.
 */
#include "game/hero/HeroTalents.h"

#include <algorithm>

#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/TalentPlan.h"
#include "host/CommonConfig.h"

int talentMaxLevel(const std::string& skillId) { return Value(fieldOf(skillId, "max_lv")).integer(); }

int TalentTree::level(const std::string& skillId) const {
    const HeroTalents* levels = preview ? &preview->talent : heroes().getHeroTalentInfo(heroId);
    // Without levels this is only an empty iterator, which must not be compared; the next line
    // therefore tests `levels` first.
    const auto known = levels ? levels->find(skillId) : HeroTalents::const_iterator();
    return levels && known != levels->end() ? known->second : 0;
}

int TalentTree::points() const {
    if (preview) return preview->leftPoint;
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    return hero ? hero->talentPoint : 0;
}

bool TalentTree::isMastered(const std::string& skillId) const {
    const int most = talentMaxLevel(skillId);
    // A talent without a highest level is never mastered; otherwise level 0 would already reach
    // it.
    return most > 0 && level(skillId) >= most;
}

bool TalentTree::isLearnable(const std::string& skillId) const {
    const auto talents = plannedTalents(group);
    return (!talents.empty() && talents.front().id == skillId) ||
           std::any_of(talents.begin(), talents.end(), [&](const PlannedTalent& talent) {
               return std::find(talent.next.begin(), talent.next.end(), skillId) != talent.next.end() &&
                      isMastered(talent.id);
           });
}

bool TalentTree::canLearn() const {
    if (preview) return true;
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    return hero && !isAway(*hero);
}

int TalentTree::spent() const {
    int sum = 0;
    for (const PlannedTalent& talent : plannedTalents(group)) sum += level(talent.id);
    return sum;
}
