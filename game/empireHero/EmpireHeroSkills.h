// What the configuration says of the skills and talents of the hero hall.
#pragma once

#include <string>

#include "host/ItemId.h"
#include "host/Value.h"

/// A row of "new_hero_skill": grows with the hero's star. One without a row is false and gives nothing.
class EmpireHeroSkill {
public:
    explicit EmpireHeroSkill(const ItemId& id);

    explicit operator bool() const { return !row_.empty(); }
    std::string getName() const;
    /// The name of a picture frame.
    std::string getIcon() const { return row_.text("icon") + ".png"; }
    /// 1 works on marches, 2 in the garrison, 4 in an office.
    int getType() const { return row_.integer("type"); }
    /// The text of its kind; empty when it has none.
    std::string getTypeName() const;
    /// The effect that it adds to.
    int getEffect() const { return row_.integer("para1"); }
    double getValue(int star) const;
    /// As it is shown: "5%".
    std::string getValueText(int star) const;
    /// What it does, around a value's text.
    std::string getDescription(const std::string& value) const;
    /// What it does, in a few words.
    std::string getShortDescription() const;

private:
    Dictionary row_;
};

/// A row of "new_hero_talent": grows with the hero's level.
class EmpireHeroTalent {
public:
    explicit EmpireHeroTalent(const ItemId& id);

    explicit operator bool() const { return !row_.empty(); }
    std::string getName() const;
    std::string getIcon() const { return row_.text("icon") + ".png"; }
    int getEffect() const { return row_.integer("effect_id"); }
    double getValue(int level) const;
    std::string getValueText(int level) const;
    /// What each level adds: " 2%".
    std::string getGrowthText() const;
    std::string getDescription(const std::string& value) const;

private:
    std::string withUnit(double value) const;
    double first(std::string_view list) const;

    Dictionary row_;
};
