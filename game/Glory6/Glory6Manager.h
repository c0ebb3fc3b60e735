// The new army: soldiers that weaken while food is lacking and are cured in a building of their own.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/ArmyInfo.h"
#include "host/Value.h"

/// The weakened soldiers of one kind.
struct WeakArmy {
    /// In the cure building, and weakened on a march but not yet taken from the free soldiers.
    std::int64_t weakNum = 0;
    std::int64_t weakNumOutside = 0;
    std::int64_t heal = 0;
    double finishTime = 0;
    std::int64_t prepareToCure = 0;
};

class Glory6Manager : public Controller<Glory6Manager> {
public:
    void initConfig(const Dictionary& login);
    void syncWeakArmy(const Dictionary& push);

    static bool isFunOpenByKey(std::string_view key);
    static bool isNeedUnlock(std::string_view buildingUuid);
    static bool isNewArmyBuildUnlock();
    static int getNewArmsTotalUpkeep();

    std::int64_t getTotalCure() const;
    /// Weakened soldiers and those being cured.
    std::int64_t getWeakTotalNum() const;
    std::int64_t getCureRemainCapacity() const;
    /// The line of the weakened soldiers.
    std::string getArmyWeakMsg() const;

    void cancelCure();
    void cureComplete(std::string_view queueUuid);
    void weakCureComplete(const Dictionary& reply);
    /// So many soldiers of a kind are in training.
    static void syncArmyTrain(const std::string& armyId, std::int64_t num);
    /// These go from the weakened to the cure: "id;count" pairs with "|" between them.
    void syncWeakArmyByCure(std::string_view armys);
    void finishCureNewArmy();
    /// The host calls it every second.
    void updateWeakInClient();

    struct Strengthening {
        std::string itemId;
        int cost = 0;
        int addCost = 0;
        int exp = 0;
        int addExp = 0;
        int topLevel = 0;
    };
    const Strengthening& strengthening() const { return strengthening_; }
    const std::map<std::string, WeakArmy>& weakArmies() const { return weakArmies_; }

private:
    static std::vector<ArmyInfo> newArmies();
    void takeIn(const Dictionary& sent, bool onlyCounts);
    void settleOutside();
    void weaken();
    double moveToBuilding(const ArmyInfo& army, std::int64_t count);

    std::optional<double> weakInterval_;
    std::optional<double> weakPermillage_;
    Strengthening strengthening_;
    std::map<std::string, WeakArmy> weakArmies_;

    /// How long food had been lacking when the clock was last set, and from when it counts on.
    std::optional<double> lackOfFood_;
    double countsFrom_ = 0;
    double lastTick_ = 0;
};
