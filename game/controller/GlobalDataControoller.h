// The player's data as every feature reads it.
#pragma once

#include <string>

#include "host/Value.h"

class GlobalDataCtr {
public:
    static std::string getPlayerName();
    static std::string getUuid();
    static std::string getAnalyticID();

    static double getPlayerGold();
    /// Sets the gold, or adds to it.
    static void setPlayerGold(double gold, bool isAbsolute = true);
    /// Takes the resources that a reply carries: "food", "wood", "stone", "iron", and the same with "_bind".
    static void updateResourceInfo(const Dictionary& resource);

    /// With the SVIP level on top.
    static int getPlayerVipLevel();
    /// In seconds.
    static double getPlayerVipEndTime();
    /// The monthly cards by the ids of their packs.
    static Dictionary getMonthCardInfoList();

    /// The hours by which the game's local time is ahead of universal time.
    static double getTimeZone();
    static int getCurServerId();
    /// The next daily reset.
    static double getTomorrowTime();
};
