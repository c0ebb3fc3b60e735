/*
 * Holds the heroes of the hall and what the configuration says of them. Roster, configuration
 * groups and battle values are built on first request and kept in mutable members, which is how
 * const getters can fill them. Lookups of heroes go through HeroInfos, directly or by
 * getHeroInfoById, so the roster is made before it is searched. The records are shared pointers: a
 * change sent by the server is seen by everyone who holds one.
 */
#include "game/empireHero/EmpireHeroManager.h"

#include <algorithm>
#include <tuple>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

EmpireHeroManager::EmpireHeroManager() { CCLoadSprite::loadDynamicResourceByName("eh_common_7"); }

const EmpireHeroManager::Roster& EmpireHeroManager::HeroInfos() const {
    if (!heroes_.empty()) return heroes_;
    for (const auto& [id, entry] : getGroupByKey("new_hero_list").records()) {
        // The id comes from the row's key; it is written into a copy, so that the configuration
        // itself stays unchanged.
        Dictionary row = entry.copy();
        row.set("id", id);
        if (row.text("show") == "1") heroes_.emplace(id, std::make_shared<EmpireHeroInfo>(row));
    }
    return heroes_;
}

EmpireHeroPtr EmpireHeroManager::getHeroInfoById(const ItemId& heroId) const {
    const auto found = HeroInfos().find(heroId.text());
    return found == heroes_.end() ? nullptr : found->second;
}

int EmpireHeroManager::getObtainHeroCnt() const {
    return static_cast<int>(std::ranges::count_if(HeroInfos(), [](const auto& entry) { return entry.second->obtain; }));
}

// Tuples compare from left to right and the greater goes first: when fracEnough agrees, level 12
// stands before level 10 whatever the quality. Full ties fall back to the smaller id as text, so
// two different heroes never tie and an id is not before itself, as std::sort demands.
bool EmpireHeroManager::sort(const std::string& a, const std::string& b) const {
    const auto rank = [this](const std::string& id) {
        const EmpireHeroPtr hero = getHeroInfoById(id);
        return hero ? std::tuple(hero->fracEnough(), hero->getLevel(), hero->getQulity(), hero->getStar())
                    : std::tuple(false, 0, 0, 0);
    };
    const auto first = rank(a), second = rank(b);
    return first == second ? a < b : first > second;
}

void EmpireHeroManager::showDefaultDetailView(int index) const {
    constexpr int kStarPage = 2;
    constexpr int kQuality = 2, kStars = 3;
    // Somebody who can follow the advice, or else the first.
    const auto canFollow = [index](const EmpireHeroInfo& hero) {
        const bool isAtTop = hero.getLevel() >= hero.getMaxLevel();
        if (index == kStars) return hero.getCurStar() < hero.getMaxStar();
        return index == kQuality ? isAtTop && hero.getQulityCost().itemId != 0 : !isAtTop;
    };
    std::string chosen;
    // Walks in id order: the first owned hero is the fallback until one passes canFollow. With no
    // owned hero nothing opens.
    for (const auto& [id, hero] : HeroInfos()) {
        if (!hero->obtain) continue;
        if (chosen.empty()) chosen = id;
        if (!canFollow(*hero)) continue;
        chosen = id;
        break;
    }
    if (!chosen.empty()) openFull("EmpireHeroDetailView", {chosen, index == kStars ? kStarPage : 1});
}

const Dictionary& EmpireHeroManager::group(const std::string& name) const {
    Dictionary& kept = groups_[name];
    // std::map never moves its elements, so the reference handed out stays valid when other groups
    // are added. A group that came back empty is asked for again at the next call.
    if (kept.empty()) kept = getGroupByKey(name);
    return kept;
}

std::optional<HeroStats> EmpireHeroManager::getStatus(const std::string& heroId, int level) const {
    if (status_.empty()) {
        for (const auto& [id, row] : getGroupByKey("new_hero_status").records()) {
            status_[row.text("group")][row.integer("level")] = {.atk = row.number("atk"),
                                                                .def = row.number("def"),
                                                                .hp = row.number("hp"),
                                                                .spd = row.number("spd"),
                                                                .cri = row.number("cri")};
        }
    }
    const auto* hero = findIn(status_, heroId);
    if (!hero) return {};
    const auto found = hero->find(level);
    return found == hero->end() ? std::optional<HeroStats>() : found->second;
}

std::shared_ptr<Sprite> EmpireHeroManager::showSkillIcon(const std::string& frame) {
    if (frame.empty()) return nullptr;
    return CCLoadSprite::createSprite(CCLoadSprite::getSF(frame) ? frame : "hero_skill_001.png");
}

void EmpireHeroManager::initConfigData(const Dictionary& config) {
    // Each present value is its own fallback: without k2, a point of energy still takes the 360
    // seconds set in the header.
    const Dictionary energy = config.dictionary("hero_energy");
    heroMaxEnergy = energy.number("k1", heroMaxEnergy);
    energyPerSec = energy.number("k2", energyPerSec);
    marchEnergy = energy.number("k3", marchEnergy);
    energyPrice = energy.number("k4", energyPrice);
    m_Restraint = config.dictionary("rpg_battle2").text("k1", m_Restraint);
}

void EmpireHeroManager::onHeroExpChange(const Dictionary& data) {
    for (const Dictionary& sent : data.array("FightHeroInfoPush").records()) {
        const EmpireHeroPtr hero = getHeroInfoById(sent["heroId"]);
        if (!hero) continue;
        // Only these two fields change here, and one that the server leaves out keeps its value.
        hero->exp = sent.number("exp", hero->exp);
        hero->level = sent.integer("level", hero->level);
    }
}
