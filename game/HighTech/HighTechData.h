// One research of the advanced tree: how it is configured, how far the player has come, and what the next level takes.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "host/Value.h"

class HighTechData {
public:
    explicit HighTechData(std::string id = {}) : itemId(std::move(id)) {}

    std::string itemId;
    int level = 0;
    /// When the running research ends, in seconds; 0 while there is none.
    double finishTime = 0;
    /// The row of each level, which tells what that level gives and what the next one takes.
    std::map<int, std::string> lvDetailReference;

    void updateServerData(const Dictionary& science);
    const std::string& getId() const { return itemId; }

    // As configured. Names and descriptions are text ids.
    std::string getBookId() const { return field("book"); }
    std::string getBookName() const { return field("book_name"); }
    std::string getBookIcon() const { return field("book_icon"); }
    std::string getChapterId() const { return field("chapter"); }
    std::string getChapterName() const { return field("chapter_name"); }
    std::string getName() const { return field("science_name"); }
    std::string getIconName() const { return field("icon") + ".png"; }
    std::string getDesCription() const { return field("description"); }
    int getMaxLv() const;
    bool getIsHide() const { return field("hide") == "1"; }
    /// Its place in the chapter, both counted from 1.
    int getLine() const { return place(0); }
    int getRow() const { return place(1); }
    std::vector<std::string> getRelatedIds() const;

    // How far it is.
    int getCurLevel() const { return level; }
    bool isHighestLv() const { return level >= getMaxLv(); }
    bool isStudying() const;
    /// Hidden, or waiting for other researches.
    bool isLocked() const;
    /// A level as a share of the highest one.
    double share(int ofLevel) const;
    double share() const { return share(level); }
    /// The same in whole percent, with its sign.
    std::string percent(int ofLevel) const;

    // What the next level takes.
    std::string getDetailIdByLevel(int ofLevel) const;
    std::string getCurDetailId() const { return getDetailIdByLevel(level); }
    /// Levels by building type.
    std::map<int, int> getUpBuildingCondition() const;
    /// Levels by research.
    std::map<std::string, int> getUpScienceCondition() const;
    /// Counts by item.
    std::map<int, int> getUpGoodsCondition() const;
    /// What is left of a price after everything that lowers it.
    static double getUpResReduceEffectByType(int resource, bool isIgnoreLuckyDayEffect);
    /// Amounts by `WorldResourceType`.
    std::map<int, double> getUpResourceCondition() const { return resources(false); }
    std::map<int, double> getUpResourceConditionWithoutLuckyDayEffect() const { return resources(true); }
    bool isBuildingConditionOK() const;
    bool isScienceConditionOK() const;
    bool isResourceConditionOK() const;
    bool isGoodsConditionOK() const;
    bool isAllConditionOK() const;
    /// False when the next level waits for that research.
    bool isThisScienceOk(const std::string& researchId) const;
    /// Levels above the highest ordinary one are stars.
    static bool hasBuilding(int type, int buildingLevel);

    // Time, prices and effects.
    double getBaseResearchTime() const;
    /// In seconds, after everything that shortens it.
    double getResearchTime() const;
    /// For the resources that are missing.
    double getCDResourceGold() const;
    /// For the next level at once, and the same before a discount on time.
    double getInstanteGold() const;
    double getOriginGold() const;
    /// Values by effect number.
    std::map<int, double> getEffectNumValueByLv(int ofLevel) const;
    std::string getBuffParaStrByLevel(int ofLevel) const;
    /// What the next level adds to the lord's power.
    double getNextPowerBuff() const;

private:
    std::string field(std::string_view name) const;
    /// Of the row of the present level.
    std::string detail(std::string_view name) const;
    int place(std::size_t part) const;
    std::map<int, double> resources(bool isIgnoreLuckyDayEffect) const;
};
