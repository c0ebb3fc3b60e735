// The new army: soldiers of a barracks of their own, who weaken while food is lacking, are cured, and gain skills.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/ArmyInfo.h"
#include "host/FunBuildController.h"
#include "host/Value.h"

/// The item that this army costs besides resources.
constexpr int kFineIron = 211508;

/// The weakened soldiers of one kind.
struct WeakArmy {
    /// In the cure building, and weakened on a march but not yet taken from the free soldiers.
    std::int64_t weakNum = 0;
    std::int64_t weakNumOutside = 0;
    std::int64_t heal = 0;
    double finishTime = 0;
    /// Picked by the player for the next cure. Fewer may be left by now.
    std::int64_t prepareToCure = 0;

    std::int64_t picked() const { return std::min(prepareToCure, weakNum); }
};

/// How far the level of a skill can rise.
enum class StrenType : std::uint8_t {
    normal = 1,
    tempMax = 2,  ///< as far as the strengthen building allows
    topMax = 3,   ///< as far as there are levels
};

/// A skill of a kind of soldier, as far as the player has strengthened it.
struct StrengthenedSkill {
    std::string origonSkillId = {};
    int level = 0;
    /// Towards the next level.
    double exp = 0;
    std::string uuid = {};
    std::string uid = {};
    std::string armyId = {};
    /// Configuration rows of this level and of the next; empty when there is none.
    std::string nowSkillId = {};
    std::string nextSkillId = {};
    int nextLevel = 0;
};

class Glory6Manager : public Controller<Glory6Manager> {
public:
    /// The game's own settings stay: a login need not tell them again.
    void purge();
    void initConfig(const Dictionary& login);

    static bool isFunOpenByKey(std::string_view key);
    static bool isNeedUnlock(std::string_view buildingUuid);
    static bool isNewArmyBuildUnlock();
    /// Of the best barracks of the new army; 0 without one.
    static int getNewArmyFactoryLv();
    /// The player's soldiers of the new kinds, the smallest army first.
    static std::vector<ArmyInfo> getNewArmysInfo();
    /// How many these are, at home and on marches.
    static std::int64_t getNewArmysTotal();
    static int getNewArmsTotalUpkeep();

    // Training (Glory6Training.cpp).
    /// So many soldiers of a kind are in training.
    static void syncArmyTrain(const std::string& armyId, std::int64_t num);
    static double getTrainNumEffectByArmyId(const std::string& armyId);
    /// In percent.
    static double getTrainSpeedEffectByArmyId(const std::string& armyId);
    /// The most that are trained at a time, and how many of them the player's fine iron is enough for.
    static std::int64_t getTrainMax(int buildId, const std::string& armyId);
    static std::int64_t getDefaultTrainNum(int buildId, const std::string& armyId);
    static double getTrainTime(const std::string& armyId, std::int64_t num, std::string_view buildUuid);
    /// The part of the resources that is saved.
    static double getTrainResEffect(std::string_view buildUuid);
    struct Science {
        std::string id;
        int level = 0;
    };
    /// The research that a kind needs; without an id for none.
    static Science getTrainScienceInfo(const std::string& armyId);

    // Weakness and cure (Glory6Cure.cpp).
    /// The host calls it every second.
    void updateWeakInClient();
    void syncWeakArmy(const Dictionary& push);
    /// Soldiers that weakened on a march are taken away once they are home; those who find no room die.
    void syncWeakOutSide();
    /// Answers the power that is lost. While the cure building is full nobody weakens; beyond its room soldiers die.
    double sendArmyToWeakBuild(const ArmyInfo& army, std::int64_t count);
    /// For how long food has been lacking, in seconds.
    double lackOfFood() const;
    /// The ids of the kinds that wait for a cure.
    std::vector<std::string> getWeakListData() const;
    /// Nothing for a kind that never was weak.
    const WeakArmy* weakArmy(const std::string& armyId) const;
    void prepareToCure(const std::string& armyId, std::int64_t count);
    /// Picks everybody, or nobody; answers how many.
    std::int64_t getCureSoilderWeakNum(bool all);
    std::int64_t getTotalCure() const;
    /// Weakened soldiers and those being cured.
    std::int64_t getWeakTotalNum() const;
    static std::int64_t getCureCapacity();
    std::int64_t getCureRemainCapacity() const;
    /// The line of the weakened soldiers.
    std::string getArmyWeakMsg() const;

    static std::int64_t getCureFood(const std::string& armyId, std::int64_t num);
    static std::int64_t getCureWood(const std::string& armyId, std::int64_t num);
    static std::int64_t getCureIron(const std::string& armyId, std::int64_t num);
    static std::int64_t getCureStone(const std::string& armyId, std::int64_t num);
    /// Fine iron.
    static std::int64_t getCureItem(const std::string& armyId, std::int64_t num);
    /// In seconds.
    static std::int64_t getCureTime(const std::string& armyId, std::int64_t num);

    void cancelCure();
    void cureComplete(std::string_view queueUuid);
    void weakCureComplete(const Dictionary& reply);
    /// These go from the weakened to the cure: "id;count" pairs with "|" between them.
    void syncWeakArmyByCure(std::string_view armys);
    void finishCureNewArmy();

    // Strengthening (Glory6Strengthening.cpp).
    const std::string& strenItemId() const { return settings_.strenItemId; }
    /// What each strengthening of the day adds to the price of the next, in items.
    int strenAddK2() const { return settings_.strenAddK2; }
    /// What the first one of the day costs and gives, and what each adds to the experience of the next.
    int strenCost() const { return settings_.strenCost; }
    double strenExp() const { return settings_.strenExp; }
    double strenAddK4() const { return settings_.strenAddK4; }
    /// Takes in what a reply tells of skills, and how many strengthenings there were today.
    void RefreshArmyData(const Array& skills, int count);
    void refreshDataTbl(const Dictionary& record);
    /// The highest level that a skill can reach now.
    int getStrenMaxLevel();
    /// By the limits that held when skills last arrived.
    StrenType getStrenType(int nowLevel) const;
    int getTodayStrenCount() const { return todayStrenCount_; }
    void setTodayStrenCount(int count) { todayStrenCount_ = count; }
    /// Nothing for a skill that the server has not named.
    const StrengthenedSkill* skill(const std::string& origonSkillId) const;
    bool checkIsHaveArmy(const std::string& armyId) const;

private:
    void takeIn(const Dictionary& sent, bool onlyCounts);
    void weaken();

    struct Settings {
        std::optional<double> weakInterval;
        std::optional<double> weakPermillage;
        std::string strenItemId;
        int strenCost = 0;
        int strenAddK2 = 0;
        double strenExp = 0;
        double strenAddK4 = 0;
        int strenTopMaxLevel = 0;
    } settings_;
    std::map<std::string, WeakArmy> armyWeakInfo_;
    /// How long food had been lacking when the clock was last set, and from when it counts on.
    std::optional<double> lackOfFood_;
    double countsFrom_ = 0;
    double lastTick_ = 0;

    int strenTempMaxLevel_ = 0;
    int todayStrenCount_ = 0;
    std::map<std::string, StrengthenedSkill> armyData_;
};

inline Glory6Manager& glory() { return Glory6Manager::getInstance(); }

/// Two kinds of `armType` each share their effects: 0 for infantry to 3 for siege engines, nothing for any other.
std::optional<int> armPair(int armType);
/// The configuration row of a skill at a level, which takes the place of the last characters of its id.
std::string rowOfLevel(const std::string& skillId, int level);
/// The player's best building of a type; empty when he has none.
FunBuildInfo highestBuilding(int type);
