// What the heroes of both kinds have in common: the configuration row, fragments, stars and the skills that these bring.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/hero/HeroSkillInfo.h"
#include "host/Value.h"

/// What a hero is doing. `Garrison` guards a building, `Captured` sits in another player's prison.
enum class HeroState { Free = 1, Garrison = 2, March = 3, Captured = 4, Dead = 5, Office = 6 };

/// An item and how many of it; none of item 0 where there is nothing to pay.
struct ItemCost {
    int itemId = 0;
    int count = 0;
    bool operator==(const ItemCost&) const = default;
};

class HeroRecord {
public:
    HeroRecord() = default;
    explicit HeroRecord(const Dictionary& row);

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
    int getLevel() const { return level == 0 ? 1 : level; }

    // Fragments, from which a hero is put together.
    /// Item id; empty when he is made of none.
    std::string getFracItem() const { return mixture().text("item"); }
    int getFracNum() const;
    int getFracTotal() const;
    bool fracEnough() const;

    int getBaseStar() const;
    int getMaxStar() const;
    int getCurStar() const { return star == 0 ? getBaseStar() : star; }
    int getStar() const { return getCurStar(); }
    ItemCost getNextStarCostIdAndNum() const;
    /// Empty at the highest star and where a star brings no skill.
    std::string getNextStarUnlockSkillId() const;
    std::string getUnlockSkillIdByStar(int ofStar) const;

    // Skills that the hero's stars bring.
    std::vector<NewHeroBaseSkillInfo> getAllBaseSkillInfo() const;
    std::vector<std::string> getBaseSkillIdsByStar(int ofStar) const;
    int getBaseSkillLevel(const std::string& skillId) const;

    /// What the hero's equipment and its suits add to an effect.
    double getStaticEffValueOnEquipAndSuit(int effect) const;

    bool obtain = false;
    /// 0 while the server has told none.
    int star = 0;
    int level = 0;
    int quality = 0;
    /// Levels broken through, ascending, separated by ";".
    std::string breach;
    /// Levels of base skills; one without an entry is at level 1.
    std::map<std::string, int> baseSkillLevelMp;

protected:
    const Dictionary& row() const { return row_; }
    /// Levels that are passed only after paying for them.
    std::vector<int> breachLevels() const;
    /// Entry `step`, counted from 1, of "item;count|item;count".
    static ItemCost costAt(const std::string& list, int step);

private:
    Dictionary mixture() const;

    std::string id_;
    Dictionary row_;
};
