// Skills of heroes. They keep only their id and read everything else when asked: make them where you need them.
#pragma once

#include <memory>
#include <string>
#include <string_view>

class NewHeroInfo;
struct ItemCost;
using HeroPtr = std::shared_ptr<NewHeroInfo>;

class NewHeroSkillInfoXmlBase {
public:
    explicit NewHeroSkillInfoXmlBase(std::string id) : id_(std::move(id)) {}

    const std::string& id() const { return id_; }
    std::string getName() const;
    std::string getDescription() const;
    int getType() const { return whole("type"); }
    int getMaxLevel() const { return whole("max_lv"); }
    std::string getIconStr() const { return field("icon") + ".png"; }
    /// The hero who has the skill.
    std::string getHeroId() const { return field("general"); }
    HeroPtr getHeroInfo() const;
    /// What follows a value: "%" or nothing.
    std::string getTail() const { return field("type_value") == "0" ? "%" : ""; }

protected:
    std::string field(std::string_view name) const;
    double number(std::string_view name) const;
    int whole(std::string_view name) const;

private:
    std::string id_;
};

/// Works all the time once the hero has the star that brings it; can be raised.
class NewHeroBaseSkillInfo : public NewHeroSkillInfoXmlBase {
public:
    using NewHeroSkillInfoXmlBase::NewHeroSkillInfoXmlBase;

    int getLevel() const;
    bool isObtain() const;
    /// 10000 when no star brings it.
    int getObtainStarOfHero() const;
    /// The caption of the effect.
    std::string getPreDescription() const;
    double getBaseValue() const { return number("base"); }
    double getAddPerLevel() const { return number("add"); }
    double getValueByLevel(int level) const;
    double getNowValue() const { return getValueByLevel(getLevel()); }
    std::string getSign() const { return field("sign") == "1" ? "+" : "-"; }
    /// The value with its sign and unit: "+12%".
    std::string getAddDescriptionByLevel(int level) const;
    /// What it costs to go from that level to the next.
    ItemCost getUpCostIdAndNumByLevel(int level) const;
};

/// The player uses it; it then runs for a while and cools down.
class NewHeroActiveSkillInfo : public NewHeroSkillInfoXmlBase {
public:
    using NewHeroSkillInfoXmlBase::NewHeroSkillInfoXmlBase;

    /// What it does, for how long and how often.
    std::string getDesStr() const;
    double getValueWhenActive() const;
    /// In seconds.
    double getCDTimeWhenActive() const;
    /// The player has learned it.
    bool isObtain() const;
    double getActEndtime() const;
    double getCDEndTime() const;
    /// Its effect runs.
    bool isActive() const;
    /// It can't be used again yet.
    bool isInCD() const;
    /// Refused while the hero who uses it is another's prisoner or dead.
    /// False when nothing was ordered.
    bool useBy(const std::string& heroId) const;

private:
    /// What the hero's equipment adds to the effect that a field names.
    double fromEquipment(std::string_view effectField) const;
};
