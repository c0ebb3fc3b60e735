// The player's civilization and its prestige.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class CivilizationController : public Controller<CivilizationController> {
public:
    void initConfigData(const Dictionary& config);
    void fireCommonEvent(std::string_view newKey, const Value& data = {});

    static bool getFunOpen();
    /// 0 for a player without one.
    static int getCivilizationType();
    double getCivilizationPrestige() const;
    /// Layout of the city's prestige building; empty when the player's level has none.
    std::string getBuildingCCBName() const;
    int getPrestigeBuildingHeight() const;
    double getPrestigeDonateTime() const { return prestigeDonateTipsTime_; }
    bool checkCanDonateItem() const;

    /// The level in the player's own civilization; 0 without one.
    int getCurCivilizationPrestigeLevel() const;
    /// The configuration row of a level, or an empty one.
    Dictionary getReputationLevelDatabyLevel(int level) const;
    std::string getCivPrestigeNameByLevel(int level) const;
    /// Of all civilizations the highest one for type 0.
    int getCivPresigeLevelByType(int type) const;
    static std::string getCivilizationNameByType(int type);
    std::string getIconNameByLevel(int level) const;

    double m_changePercent = 0;
    int m_changeNeedItemId = 0;
    int m_changeNeedItemNum = 0;
    double m_civilizationScoreLimit = 0;

private:
    /// One row of "reputation_level", with the first point beyond it.
    struct Level {
        int level = 0;
        double minPoint = 0;
        double maxPoint = 0;
        Dictionary row;
    };

    /// By level, read from configuration on first use.
    const std::vector<Level>& levels() const;
    const Level* levelOfPoints(double points) const;
    const Level* find(int level) const;
    void setAllCivPrestige(const Dictionary& sent);
    /// Announces a level that the player's civilization never had before.
    void rememberLevel(int civilization, double prestige) const;

    double prestigeDonateTipsTime_ = 0;
    std::map<int, double> allCivPrestige_;
    mutable std::vector<Level> levels_;
};
