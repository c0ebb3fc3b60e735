/*
 * Answers questions about a hero's skill by joining its table row with the live data of heroes().
 * The base class turns fields of the row into text or numbers, and both kinds of skill build on
 * that. A base skill takes its level and star from the hero; an active one adds the hero's
 * equipment to its values and takes its times from the learned records. Nothing but the id is
 * kept, so two calls may differ once the heroes change. useBy is the one method that gives an
 * order instead of reading.
 */
#include "game/hero/HeroSkillInfo.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/hero/HeroManager.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"

std::string NewHeroSkillInfoXmlBase::field(std::string_view name) const { return fieldOf(id_, name); }
double NewHeroSkillInfoXmlBase::number(std::string_view name) const { return tonumber(field(name)); }
int NewHeroSkillInfoXmlBase::whole(std::string_view name) const { return Value(field(name)).integer(); }
std::string NewHeroSkillInfoXmlBase::getName() const { return getLang(field("name")); }
std::string NewHeroSkillInfoXmlBase::getDescription() const { return getLang(field("description")); }
HeroPtr NewHeroSkillInfoXmlBase::getHeroInfo() const { return heroes().getHeroInfoById(getHeroId()); }

int NewHeroBaseSkillInfo::getLevel() const {
    const HeroPtr hero = getHeroInfo();
    return hero ? hero->getBaseSkillLevel(id()) : 1;
}

bool NewHeroBaseSkillInfo::isObtain() const {
    const HeroPtr hero = getHeroInfo();
    // Without a star that brings the skill, getObtainStarOfHero gives 10000, which no ordinary
    // star count reaches, so the result is false.
    return hero && getObtainStarOfHero() <= hero->getCurStar();
}

int NewHeroBaseSkillInfo::getObtainStarOfHero() const {
    constexpr int kNever = 10000;
    const HeroPtr hero = getHeroInfo();
    if (!hero) return kNever;
    // Goes upwards from 1, so the lowest star that lists the skill wins.
    for (int star = 1; star <= hero->getMaxStar(); ++star) {
        const auto skills = hero->getBaseSkillIdsByStar(star);
        if (std::find(skills.begin(), skills.end(), id()) != skills.end()) return star;
    }
    return kNever;
}

std::string NewHeroBaseSkillInfo::getPreDescription() const { return getLang(field("description1")); }

double NewHeroBaseSkillInfo::getValueByLevel(int level) const {
    // Level 1 gives the bare base, and each further level adds once: base 5 and add 2 give 5 + 2 *
    // 2 = 9 at level 3. Level 0 is worth 0, not base minus add.
    return level == 0 ? 0 : getBaseValue() + (level - 1) * getAddPerLevel();
}

std::string NewHeroBaseSkillInfo::getAddDescriptionByLevel(int level) const {
    return getSign() + numberText(getValueByLevel(level)) + getTail();
}

ItemCost NewHeroBaseSkillInfo::getUpCostIdAndNumByLevel(int level) const {
    if (level <= 0 || level >= getMaxLevel()) return {};
    const std::string item = field("item"), num = field("num");
    if (item.empty() || num.empty()) return {};
    const auto items = splitString(item, ";");
    const auto counts = splitString(num, ";");
    const auto step = static_cast<std::size_t>(level);
    // Entry level - 1 holds the price of leaving that level: with counts "100;200;300", going from
    // 2 to 3 costs 200. Lists of unequal length or too short for the step yield an empty cost, as
    // do level 0 and the top level above.
    if (items.size() != counts.size() || items.size() < step) return {};
    return {Value(items[step - 1]).integer(), Value(counts[step - 1]).integer()};
}

double NewHeroActiveSkillInfo::fromEquipment(std::string_view effectField) const {
    const int effect = whole(effectField);
    if (effect == 0) return 0;
    const HeroPtr hero = getHeroInfo();
    return hero ? hero->getStaticEffValueOnEquipAndSuit(effect) : 0;
}

double NewHeroActiveSkillInfo::getValueWhenActive() const {
    const std::string base = field("base");
    // Just the part before the first semicolon counts, so "10;20" with 3 from equipment gives 13.
    // Without a semicolon find returns npos and substr keeps the whole text.
    return tonumber(base.substr(0, base.find(';'))) + fromEquipment("base_effect");
}

double NewHeroActiveSkillInfo::getCDTimeWhenActive() const {
    const double seconds = number("cd_time") * SEC_OF_MIN;
    if (number("cdtime_effect") == 0 || !getHeroInfo()) return seconds;
    // portion gets 100 less the equipment's value, for example 75 for a bonus of 25. A bonus above
    // 100 makes that argument negative, and max then holds the time at 0.
    return std::floor(std::max(0.0, portion(seconds, 100 - fromEquipment("cdtime_effect"))));
}

std::string NewHeroActiveSkillInfo::getDesStr() const {
    std::string text = getLang(field("description1"), numberText(getValueWhenActive()) + getTail());
    if (const std::string duration = field("description1_duration"); !duration.empty()) {
        text += getLang("5502544", numberText(tonumber(duration)));
    }
    const double hours = getCDTimeWhenActive() / SEC_OF_HOUR;
    // Whole hours and broken ones are formatted differently: 7200 seconds are 2 hours and go
    // through numberText, 5400 are 1.5 and go through CC_ITOA_1.
    return text + getLang("5502545", hours == std::floor(hours) ? numberText(hours) : CC_ITOA_1(hours));
}

bool NewHeroActiveSkillInfo::isObtain() const { return heroes().getHeroSkillInfo().contains(id()); }

// The record's actTime is the end of the effect, while endTime is the end of the cooldown. Both
// getters return 0 for a skill not learned, which makes isActive and isInCD false.
double NewHeroActiveSkillInfo::getActEndtime() const {
    const auto& learned = heroes().getHeroSkillInfo();
    const auto* skill = findIn(learned, id());
    return skill ? skill->actTime : 0;
}

double NewHeroActiveSkillInfo::getCDEndTime() const {
    const auto& learned = heroes().getHeroSkillInfo();
    const auto* skill = findIn(learned, id());
    return skill ? skill->endTime : 0;
}

bool NewHeroActiveSkillInfo::isActive() const { return getActEndtime() > getTimeStamp(); }
bool NewHeroActiveSkillInfo::isInCD() const { return getCDEndTime() > getTimeStamp(); }

bool NewHeroActiveSkillInfo::useBy(const std::string& heroId) const {
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    if (!hero) return false;
    if (hero->state == HeroState::Captured || hero->state == HeroState::Dead) {
        CCCommonUtilsForLua::flyHint(getLang("169734"));
        return false;
    }
    // True tells just that the order was passed on; no outcome of useSkill is looked at here. A
    // missing hero gives false silently, a captured or dead one with a hint.
    heroes().useSkill(Value(heroId).integer(), id());
    return true;
}
