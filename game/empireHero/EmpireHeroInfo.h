// A hero of the hero hall: what the configuration says of him and what the server has told.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "game/hero/HeroRecord.h"

/// A hero of the hall is free, in the garrison or on a march.
using EmpireHeroState = HeroState;

/// What a hero brings to a battle. The critical chance is in tenths of a percent.
struct HeroStats {
    double atk = 0;
    double def = 0;
    double hp = 0;
    double spd = 0;
    double cri = 0;
};

struct EmpireHeroSkillEntry {
    /// The quality that unlocks it.
    int unlockLv = 0;
    std::string skillId;
};

class EmpireHeroInfo : public HeroRecord {
public:
    explicit EmpireHeroInfo(const Dictionary& row);

    /// 1 infantry, 2 cavalry, 3 archers.
    int getArmyType() const;
    /// The half-body picture.
    std::string getFaceIcon() const { return field("image") + ".png"; }
    std::string getArmyIcon() const;
    std::string getArmySmallIcon() const;
    std::string getArmyString() const;
    /// Empty for none.
    std::string getTalentID() const { return field("talent_id"); }
    double getPower() const { return power; }

    // Quality, from 1.
    int getMaxQuality() const { return static_cast<int>(qualityItemDict.size()) + 1; }
    std::string getQulityIcon() const { return getQulityIconByLv(getQulity()); }
    static std::string getQulityIconByLv(int quality);
    std::string getQulityBgIcon() const;
    /// What the next quality costs; item 0 at the highest.
    ItemCost getQulityCost() const;
    std::string getQulityItemIcon() const;
    int getQulityItemNum() const;
    int getQulityItemNeed() const { return getQulityCost().count; }

    /// The highest of the hero's quality.
    int getMaxLevel() const;
    /// Experience that the level takes; -1 when it has no end.
    double getExpNeed() const;
    /// The last level broken through; 0 for none.
    int getLastBreach() const;

    // Star items and fragments.
    std::string getStarItem() const { return field("star_item"); }
    std::string getStarItemIcon() const;
    int getStarItemNum() const;
    /// For the next star; -1 when there is none.
    int getStarItemNeedNum() const;
    bool getEnoughStarItem() const;
    std::string getFracIcon() const;
    /// He can be composed now.
    bool fracEnough() const { return !obtain && HeroRecord::fracEnough(); }

    // Energy and where he is.
    /// It comes back with time.
    double getHeroEnergy() const;
    EmpireHeroState getHeroState() const;
    bool isMarching() const { return !marchUuid.empty(); }
    bool isInGarrison() const { return garrisonPos != 0; }
    bool isInAppoint() const { return appointPos > 0; }

    /// What the hero's skills and talent add to an effect.
    double getEffectValueByNum(int effect) const;
    /// What the hero adds to it while he holds an office.
    double getAppointEffectValueByNum(int effect) const;
    /// All that he adds there, as the server lists it: an effect may stand twice.
    const std::vector<std::pair<int, double>>& effects() const { return officeEffects_; }

    /// Takes what the server says of him; he is owned from then on.
    void updateServerData(const Dictionary& sent);
    /// `march` names the march that the hero is on; empty for none.
    void updateMarchInfo(const Dictionary& sent, const std::string& march);
    void updateEnergy(const Dictionary& sent);
    /// Computes `stats` from level and star.
    void setHeroBattleProp();

    std::vector<EmpireHeroSkillEntry> skillInfos;
    /// What each quality costs to leave, from 1.
    std::vector<ItemCost> qualityItemDict;

    double power = 0;
    double exp = 0;
    double heroEnergy = 0;
    /// In seconds; 0 while no energy is coming back.
    double lastEnergyTime = 0;
    std::string marchUuid;
    /// Slots, from 1; 0 for none.
    int garrisonPos = 0;
    int appointPos = 0;
    HeroStats stats;

private:
    std::vector<std::pair<int, double>> officeEffects_;
};

/// A purge leaves a record that somebody holds valid, but it is then nobody's hero any more: screens keep ids.
using EmpireHeroPtr = std::shared_ptr<EmpireHeroInfo>;
