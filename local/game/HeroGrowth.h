// What the game server answers about the growth of heroes: their talents, and the refining of their attributes.
#pragma once

#include <string>

#include "host/Value.h"

class LocalHost;

/// A list of {"id", "level"}, as a hero's record has them.
int levelIn(const Array& list, const std::string& id, int fallback = 0);
void setLevelIn(Dictionary hero, std::string_view list, const std::string& id, int level);

class HeroGrowth {
public:
    /// `heroes` are the server's records by id, which this changes.
    HeroGrowth(LocalHost& host, Dictionary heroes);
    /// Refines of values that cost nothing.
    void setFreeRefines(int aDay, int usedToday);
    int refinesToday() const { return usedToday_; }

    // Talents.
    Value learn(const Dictionary& params);
    Value unlearn(const Dictionary& params);
    /// A loadout's "levels" in place of the hero's; with "isTrial" it only says whether they can be, and what changes.
    Value replace(const Dictionary& params);

    // Refining.
    Value openSlot(const Dictionary& params);
    Value lockSlot(const Dictionary& params);
    Value rollValues(const Dictionary& params);
    Value rollKinds(const Dictionary& params);
    Value saveValues(const Dictionary& params);
    /// A reply about a hero with his slots: without them the client drops what it may still save.
    Dictionary withSlots(const std::string& heroId, Dictionary reply = {}) const;
    /// What slots, gifts and talents give are bonuses like any other of the hero's: after each change of theirs.
    void applyBonuses(Dictionary hero);
    void addSkill(Dictionary hero, const std::string& talent);
    static void forgetSkills(Dictionary hero);
    /// What a skill gives while it works; `end` in the server's milliseconds.
    void addBonus(Dictionary hero, const std::string& skill, double end);

private:
    std::string field(const std::string& id, std::string_view name) const;
    int number(const std::string& id, std::string_view name) const { return Value(field(id, name)).integer(); }
    double amount(const std::string& id, std::string_view name) const { return Value(field(id, name)).number(); }
    /// The second part of the entry of "1;20|2;40" whose first part is `key`; 0 for none.
    double listed(const std::string& id, std::string_view name, int key) const;
    Dictionary withHero(const std::string& id, Dictionary reply = {}) const;

    /// The hero has a tree that offers the talent now.
    bool isOpen(const Dictionary& hero, const std::string& talent) const;
    /// A kind of attribute that no slot of the list has yet.
    std::string pickKind(const std::string& heroId, const Array& slots) const;
    bool takeFreeRefine();

    LocalHost& host_;
    Dictionary heroes_;
    int freeADay_ = 0, usedToday_ = 0;
};
