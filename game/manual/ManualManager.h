// The growth manual: it rates how far each of the player's systems has grown, and leads to where they are raised.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// What is rated, as the configuration numbers it ("gotype").
enum ManualSystem : int {
    MANUAL_TECH = 1,
    MANUAL_HIGH_T = 2,
    MANUAL_SUIT = 3,
    MANUAL_DRAGON_C = 4,
    MANUAL_DRAGON = 5,
    /// The badges of the knight title that the lord wears.
    MANUAL_DRAGON_L = 6,
    MANUAL_LORD = 7,
    MANUAL_MILITARY_R = 8,
    MANUAL_VIP = 9,
    MANUAL_HERO = 10,
};

/// What a system has come to, in points of its own (ManualRatings.cpp).
double manualValue(ManualSystem system);

class ManualManager : public Controller<ManualManager> {
public:
    void initConfig(const Dictionary& login);
    /// Nothing here is the player's.
    void purge() {}

    /// The main city is high enough.
    bool isManualVisible() const;
    /// It is time to show the manual in the city: never seen so far, or there is something new in it.
    bool isManualShowInMainCity() const;

    // Rows of the configuration whose systems the main city has reached.
    std::vector<Dictionary> getManualConfig() const;
    std::vector<Dictionary> getDetailConfig(const std::string& id) const;
    /// 0 to 5, in halves. `calcId` is the row with the rules.
    double getSystemStars(const std::string& calcId, ManualSystem system) const;
    /// Opens where the system is raised, or says which building is missing.
    void gotoSystem(ManualSystem system, const std::string& id) const;

    // What the player has opened from the manual on this device.
    static void visitSystem(const std::string& id);
    static bool hasVisitedSystem(const std::string& id);
    bool isSystemNewVisible(const std::string& id) const;
    /// Any of the systems whose ids are separated by ";".
    bool isSystemSetNewVisible(const std::string& ids) const;
    /// The manual is not shown in the city again for a while.
    void saveLocalShowCD() const;
    bool cdHasFinished() const;

    Dictionary manualCalc;
    Dictionary manualConfig;
    Dictionary manual2Config;

    std::optional<int> manualOpen;
    /// Seconds between two showings.
    std::optional<double> showCD;
};

inline ManualManager& manual() { return ManualManager::getInstance(); }
