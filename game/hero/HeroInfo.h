// One hero: what the configuration says of him and what the server has told.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/hero/HeroSkillInfo.h"
#include "host/Value.h"

/// What a hero is doing. `Garrison` guards a building, `Captured` sits in another player's prison.
enum class HeroState { Free = 1, Garrison = 2, March = 3, Captured = 4, Dead = 5, Office = 6 };
/// Items offered for a hero: experience or fragments.
enum class HeroUseItemType { HeroExp = 1, HeroChip = 2 };
/// Branches of the talent tree.
enum class HeroTalentType { Battle = 1, Develop = 2, Auxiliary = 3 };
/// What can be done to a prisoner.
enum class HeroInsultType { Lash = 1, Enslave = 2, Abuse = 3, ForcedConfession = 4 };

/// An item and how many of it; none of item 0 where there is nothing to pay.
struct ItemCost {
    int itemId = 0;
    int count = 0;
    bool operator==(const ItemCost&) const = default;
};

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
class NewHeroInfo {
public:
    NewHeroInfo() = default;
    explicit NewHeroInfo(const Dictionary& row);

    /// Any field of the configuration row, such as "need_pieces" or "faction".
    std::string field(std::string_view name) const { return row_.text(name); }
    /// The same as a whole number; 0 for whatever is none.
    int fieldNumber(std::string_view name) const { return row_.integer(name); }
    std::string id() const { return id_; }

    std::string getName() const;
    /// Names of picture frames.
    std::string getIcon() const { return field("icon") + ".png"; }
    std::string getTypeIcon() const;
    /// 1 for war; anything higher for development.
    int getListType() const;
    bool isObtain() const { return obtain; }
    int getQulity() const;
    /// 1 to `getMaxLevel`.
    int getLevel() const { return level == 0 ? 1 : level; }
    int getMaxLevel() const { return fieldNumber("max_level"); }

    // --- Fragments, from which a hero is put together.
    int getFracNum() const;
    int getFracTotal() const;
    bool fracEnough() const;

    // --- Stars.
    int getBaseStar() const;
    int getMaxStar() const;
    int getCurStar() const { return star == 0 ? getBaseStar() : star; }
    int getStar() const { return getCurStar(); }
    ItemCost getNextStarCostIdAndNum() const;
    /// Empty at the highest star and where a star brings no skill.
    std::string getNextStarUnlockSkillId() const;
    std::string getUnlockSkillIdByStar(int ofStar) const;

    // --- Breakthroughs: levels that a hero passes only after paying for it.
    /// The last level broken through; 0 for none.
    int getLastBreach() const;
    /// The level at which the hero stops for now.
    int getNextBreach() const;
    ItemCost getNextBreachCostIdAndNum() const;

    // --- Skills that the hero's stars bring.
    std::vector<NewHeroBaseSkillInfo> getAllBaseSkillInfo() const;
    std::vector<std::string> getBaseSkillIdsByStar(int ofStar) const;
    int getBaseSkillLevel(const std::string& skillId) const;

    /// What the hero's equipment and its suits add to an effect.
    double getStaticEffValueOnEquipAndSuit(int effect) const;
    /// What the buffs that still run add to an effect.
    double getBuffValue(int effect, double now) const;

    /// Takes an entry of the server's list of heroes; the hero is owned from then on.
    void updateServerData(const Dictionary& entry);
    /// Replaces the buffs by the server's; those of an empty list stay.
    void takeBuffs(const Array& buffs);
    /// Every field by its name, the server's over those of the configuration.
    Dictionary toDictionary() const;

    bool obtain = false;
    /// 0 while the server has told none.
    int star = 0;
    int level = 0;
    int quality = 0;
    /// Levels broken through, ascending, separated by ";".
    std::string breach;
    /// Levels of base skills; one without an entry is at level 1.
    std::map<std::string, int> baseSkillLevelMp;

    HeroState state = HeroState::Free;
    /// Within the current level; nothing while the server has told none.
    std::optional<double> exp;
    int talentPoint = 0;
    /// The building that the hero guards.
    std::string buildUuid;

    // --- Of a dead or captured hero; times in seconds.
    double reviveTime = 0;
    double killTime = 0;
    double robtime = 0;
    std::string ownername;
    std::string alliancename;
    std::string predatoruid;
    /// World tile of the captor.
    int pointid = 0;

    // --- Refining.
    std::vector<RefineSlot> propertyList;
    /// The slots as they would be after a roll-back, while one is on offer.
    std::vector<RefineSlot> canbackrefinepropertylist;
    bool canBack = false;
    /// The last roll made the hero grow.
    bool growvalue = false;
    std::vector<HeroBuff> effect;

private:
    Dictionary mixture() const;
    std::vector<int> breachLevels() const;

    std::string id_;
    Dictionary row_;
};
