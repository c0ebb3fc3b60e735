// One hero: what the configuration says of him and what the server has told.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/hero/HeroRecord.h"
#include "host/Value.h"

/// Items offered for a hero: experience or fragments.
enum class HeroUseItemType { HeroExp = 1, HeroChip = 2 };
/// Branches of the talent tree.
enum class HeroTalentType { Battle = 1, Develop = 2, Auxiliary = 3 };
/// What can be done to a prisoner.
enum class HeroInsultType { Lash = 1, Enslave = 2, Abuse = 3, ForcedConfession = 4 };

/// A place for a rolled attribute: `id` is its kind.
struct RefineSlot {
    int index = 0;
    int id = 0;
    double value = 0;
    double maxvalue = 0;
    bool isLock = false;
};

/// A bonus that lasts for a time; in seconds.
struct HeroBuff {
    int effectId = 0;
    double effectNum = 0;
    double startTime = 0;
    double endTime = 0;
};

/// There is one for every configured hero, owned or not. Screens keep it as a `HeroPtr` and read it anew after a
/// hero notification; a purge leaves theirs valid, but it is then nobody's hero any more.
class NewHeroInfo : public HeroRecord {
public:
    using HeroRecord::HeroRecord;

    /// The highest that `getLevel` can be.
    int getMaxLevel() const { return fieldNumber("max_level"); }

    // Breakthroughs: levels that a hero passes only after paying for it.
    /// The last level broken through; 0 for none.
    int getLastBreach() const;
    /// The level at which the hero stops for now.
    int getNextBreach() const;
    ItemCost getNextBreachCostIdAndNum() const;

    /// What the buffs that still run add to an effect.
    double getBuffValue(int effect, double now) const;

    /// Takes an entry of the server's list of heroes; the hero is owned from then on.
    void updateServerData(const Dictionary& entry);
    /// Takes the reply to a refining: rolled values that it doesn't name can't be saved any more.
    void takeRefined(const Dictionary& reply);
    /// Every field by its name, the server's over those of the configuration.
    Dictionary toDictionary() const;

    HeroState state = HeroState::Free;
    /// Within the current level; nothing while the server has told none.
    std::optional<double> exp;
    int talentPoint = 0;
    /// The building that the hero guards.
    std::string buildUuid;

    // Of a dead or captured hero; times in seconds.
    double reviveTime = 0;
    double killTime = 0;
    double robtime = 0;
    std::string ownername;
    std::string alliancename;
    std::string predatoruid;
    /// World tile of the captor.
    int pointid = 0;

    std::vector<RefineSlot> propertyList;
    /// The server has told of them, be it that none is open.
    bool hasSlots = false;
    /// What the last refine of values rolled, until it is saved or rolled again.
    std::vector<RefineSlot> canbackrefinepropertylist;
    bool canBack = false;
    /// The last roll made the hero grow.
    bool growvalue = false;
    std::vector<HeroBuff> effect;

private:
    /// Takes the refined slots, and the values that may still be saved; what isn't told of stays.
    void takeSlots(const Dictionary& sent);
    /// Replaces the buffs by the server's; those of an empty list stay.
    void takeBuffs(const Array& buffs);
};
