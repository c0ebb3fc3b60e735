/*
 * Keeps the player's heroes with their skills, talents, prisoners and purchase counts, and merges
 * into them what the login and later replies bring. The configured records come first: server data
 * is matched to them by id, and entries for a hero without a record are dropped. Hero records are
 * shared and updated in place, while skills, talents and purchase counts lie in maps beside them,
 * keyed by skill or hero id. Daily refines are counted in the settings, which a purge carries over
 * to the next player state.
 */
#include "game/hero/HeroManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/utility/TakeIn.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"

namespace {

// The kinds that each prisoner starts with, so that a lookup finds a time even for an insult the
// server didn't list.
constexpr HeroInsultType kInsults[] = {HeroInsultType::Lash, HeroInsultType::Enslave, HeroInsultType::Abuse,
                                       HeroInsultType::ForcedConfession};

/// Times beyond all reason stand for none.
double skillTime(const Dictionary& entry, std::string_view name) {
    // A time of exactly 3000000000 seconds is still kept; 3000000001 becomes 0, which reads as no
    // time at all.
    constexpr double kLatest = 3000000000;
    const double time = secondsOf(entry[name]);
    return time > kLatest ? 0 : time;
}

}  // namespace

HeroPtr HeroManager::getHeroInfoById(const ItemId& heroId) const { return valueIn(heroes_, heroId.text()); }

int HeroManager::getHeroType(const ItemId& heroId) const {
    const HeroPtr hero = getHeroInfoById(heroId);
    return hero ? hero->fieldNumber("type") : 0;
}

Value HeroManager::getHeroProperty(const ItemId& heroId, std::string_view name) const {
    const HeroPtr hero = getHeroInfoById(heroId);
    return hero ? hero->toDictionary()[name] : Value();
}

// The pointer leads into the hero's own record, so it is good only while that record lives; hold
// the `HeroPtr` when keeping it longer.
const std::vector<HeroBuff>* HeroManager::getHeroEffectInfo(const std::string& heroId) const {
    const HeroPtr hero = getHeroInfoById(heroId);
    return hero && !hero->effect.empty() ? &hero->effect : nullptr;
}

const HeroTalents* HeroManager::getHeroTalentInfo(const std::string& heroId) const { return findIn(talents_, heroId); }

const HeroBuyCounts* HeroManager::getBuyCounts(const std::string& heroId) const { return findIn(buyCounts_, heroId); }

void HeroManager::initHeroInfoFromXML() {
    // Records that exist are kept, since others may hold pointers to them. The offices are built
    // behind the same check, so both are loaded together.
    if (!heroes_.empty()) return;
    initHeroOfficeInfo();
    for (const auto& [id, value] : getGroupByKey("general_base").records()) {
        Dictionary row = value.copy();
        // The key of the row stands in for a missing "id", because the record is filed under that
        // field.
        if (!row.has("id")) row.set("id", id);
        heroes_[row.text("id")] = std::make_shared<NewHeroInfo>(row);
    }
}

void HeroManager::initHeroInfo(const Dictionary& data) {
    if (data.has("generallist")) refreshInfo(data.array("generallist"));
    if (data["generalBuyList"].isArray()) refreshFragmet(data.array("generalBuyList"));
}

// Needs the configured records to be there already; an entry with an unknown id is skipped
// together with its skills and talents.
void HeroManager::refreshInfo(const Array& heroes) {
    for (const Dictionary& entry : heroes.records()) {
        const std::string id = entry.text("id");
        const HeroPtr hero = getHeroInfoById(id);
        if (!hero) continue;
        hero->updateServerData(entry);
        refreshSkillInfo(id, entry);
        refreshTalentInfo(id, entry);
    }
}

// Adds or overwrites by skill id; learned skills that the entry doesn't name stay as they are.
void HeroManager::refreshSkillInfo(const std::string& heroId, const Dictionary& entry) {
    for (const Dictionary& skill : entry.array("skillInfo").records()) {
        const std::string id = skill.text("skillId");
        if (!id.empty())
            skills_[id] = {skillTime(skill, "endTime"), skill.integer("state"), skillTime(skill, "actTime"), heroId};
    }
}

void HeroManager::replaceTalents(const std::string& heroId, HeroTalents talents, int pointsLeft) {
    const HeroPtr hero = getHeroInfoById(heroId);
    if (!hero) return;
    hero->talentPoint = pointsLeft;
    // Must run before the loop: it moves the cooldowns of lost skills to `unlearned_`, where the
    // loop looks for those that come back.
    forgetSkills(heroId, talents);
    for (const auto& [id, level] : talents) {
        const bool isSkill = Value(fieldOf(id, "type")).integer() != 0;
        if (!isSkill || level <= 0) continue;
        // A skill that was set aside returns with its old times. If none was, the extracted node
        // is empty and the insert does nothing; if the skill is still learned, its present record
        // wins.
        skills_.insert(unlearned_.extract(id));
        // Creates a fresh record, with no cooldown, only when the line before has left none.
        skills_.try_emplace(id, HeroLearnedSkill{.ownerId = heroId});
    }
    talents_[heroId] = std::move(talents);
}

void HeroManager::forgetSkills(const std::string& heroId, const HeroTalents& left) {
    std::erase_if(skills_, [&](const auto& skill) {
        const auto& [id, learned] = skill;
        const bool isTalent = !fieldOf(id, "general_ab").empty();
        // Only skills with a "general_ab" field can go, and only this hero's. A talent listed at
        // level 0 counts as lost, just like one that is absent.
        const bool goes = learned.ownerId == heroId && isTalent && (!left.contains(id) || left.at(id) <= 0);
        if (goes) unlearned_[id] = learned;
        return goes;
    });
}

void HeroManager::refreshTalentInfo(const std::string& heroId, const Dictionary& entry) {
    // Creates the entry even if no talents follow, so from then on `getHeroTalentInfo` finds an
    // empty map for this hero instead of nothing.
    HeroTalents& talents = talents_[heroId];
    talents.clear();
    for (const Dictionary& talent : entry.array("talent").records()) {
        talents[talent.text("id")] = talent.integer("level");
    }
}

void HeroManager::refreshFragmet(const Array& counts) {
    buyCounts_.clear();
    for (const Dictionary& entry : counts.records()) {
        HeroBuyCounts bought;
        for (std::size_t kind = 0; kind < bought.size(); ++kind) {
            // The server counts kinds from 1: index 0 reads "buyCountType1" and index 3 reads
            // "buyCountType4".
            bought[kind] = entry.integer("buyCountType" + std::to_string(kind + 1), -1);
        }
        buyCounts_[entry.text("generalId")] = bought;
    }
}

void HeroManager::refreshRefine(const Dictionary& reply) {
    const HeroPtr hero = getHeroInfoById(reply.dictionary("infoDic").text("id"));
    if (!hero) return;
    hero->takeRefined(reply);
    takeGold(reply);
    takeCount(reply.dictionary("goods"));
}

void HeroManager::initPrisonerInfo(const Dictionary& data) {
    // An answer without the list leaves the known prisoners alone, while an empty list removes
    // them all.
    if (!data["prisonlist"].isArray()) return;
    prisoners_.clear();
    refreshPrisonerInfo(data);
}

void HeroManager::refreshPrisonerInfo(const Dictionary& data) {
    for (const Value& prisoner : data.array("prisonlist")) analyzePrisonerInfo(prisoner);
}

void HeroManager::analyzePrisonerInfo(const Value& prisoner) {
    if (!prisoner.isDictionary()) return;
    const Dictionary sent = prisoner.dictionary();
    HeroPrisoner entry{sent.text("owneruid"),
                       sent.text("generalid"),
                       secondsOf(sent["robtime"]),
                       secondsOf(sent["killtime"]),
                       sent.text("alliancename"),
                       sent.text("ownername"),
                       {}};
    // The key is empty only when both the owner and the hero are missing.
    if (entry.key().empty()) return;
    for (const HeroInsultType insult : kInsults) entry.insultTime[insult] = 0;
    for (const Dictionary& insult : sent.array("oplist").records()) {
        entry.insultTime[static_cast<HeroInsultType>(insult.integer("type"))] = secondsOf(insult["time"]);
    }
    // Replaces the whole record under that key, insult times included, so nothing of an earlier
    // one is mixed in.
    prisoners_[entry.key()] = entry;
}

// Everything not moved to the fresh manager is dropped, including a garrison callback that still
// waits.
void HeroManager::purge() {
    HeroManager next;
    next.settings_ = std::move(settings_);
    next.settings_.refinesUsed = 0;
    // The line may break and come back while the player looks for a tile.
    next.savedSkill_ = std::move(savedSkill_);
    *this = std::move(next);
}

void HeroManager::initHeroDataConfigData(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("general_official")) {
        const Dictionary office = config.dictionary("general_official");
        // Emptied first, so that a seat missing from the new data loses its old multiplier. The
        // keys start at "k2": seat index 0 reads "k2", index 2 reads "k4".
        settings_.officeMultipliers = {};
        for (std::size_t seat = 0; seat < settings_.officeMultipliers.size(); ++seat) {
            const std::string key = "k" + std::to_string(seat + 2);
            if (office.has(key)) settings_.officeMultipliers[seat] = office.number(key);
        }
    }
    if (config.has("general_buy")) settings_.buy = config.dictionary("general_buy");
    if (config.has("general_random_effect")) {
        const Dictionary refine = config.dictionary("general_random_effect");
        settings_.refineMaximum = refine.integer("k4");
        settings_.refineDay = getTimeStamp();
        settings_.refineColours = refine.text("k7");
    }
    if (login.has("mixedInfo")) settings_.refinesUsed = login.dictionary("mixedInfo").integer("generalRefineCount");
    // Comes last because either number may just have changed: a maximum of 10 with 3 used leaves
    // 7.
    settings_.refinesLeft = settings_.refineMaximum - settings_.refinesUsed;
}

int HeroManager::getRefineCanUseNum() {
    // The new day is noticed only when somebody asks, so read the count through this method and
    // not from the settings.
    if (!ActivityController::checkIsToday(settings_.refineDay)) {
        settings_.refinesLeft = settings_.refineMaximum;
        settings_.refineDay = getTimeStamp();
    }
    return settings_.refinesLeft;
}

// Keeps both counts in step: with a maximum of 10, a count of 4 means 6 used, and -2 is taken as
// 0, which means 10 used.
void HeroManager::setRefineCanUseNum(int count) {
    settings_.refinesLeft = std::max(count, 0);
    settings_.refinesUsed = settings_.refineMaximum - settings_.refinesLeft;
}

void HeroManager::jumpIntoPropertyXL() const {
    if (heroes_.empty()) return;
    std::vector<HeroPtr> order;
    for (const auto& [id, hero] : heroes_) order.push_back(hero);
    // Obtained heroes come first, then ids compare as numbers, so "9" stands before "10".
    std::sort(order.begin(), order.end(), [](const HeroPtr& one, const HeroPtr& other) {
        if (one->isObtain() != other->isObtain()) return one->isObtain();
        return Value(one->id()).number() < Value(other->id()).number();
    });
    Array ids;
    std::string serving;
    for (const HeroPtr& hero : order) {
        ids.add(hero->id());
        const bool serves =
            hero->state == HeroState::Free || hero->state == HeroState::Garrison || hero->state == HeroState::March;
        // Each match overwrites the one before, so the last wins: if 3, 7 and 12 are obtained and
        // 12 doesn't serve, 7 is opened.
        if (hero->isObtain() && serves) serving = hero->id();
    }
    ids.add("lock");
    constexpr int kHall = 1;
    if (serving.empty()) {
        openFull("NewHeroListView", {kHall});
    } else {
        openFull("NewHeroMainView", {serving, ids, false});
        openFull("NewHeroXLView", {Dictionary{{"heroId", serving}}});
    }
}
