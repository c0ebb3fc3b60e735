// The player's civilization and its prestige.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Geometry.h"
#include "host/Value.h"

/// One level of prestige: a row of "reputation_level".
struct ReputationLevel {
    int reputation_level = 0;
    /// The points from which it counts, and the first beyond it.
    double min_point = 0;
    double max_point = 0;
    /// Levels of one group have titles of one colour.
    int reputation_group = 0;
    /// Prestige that donations, and that actions may earn in a period; a level without the latter allows none.
    double limit = 0;
    std::optional<double> action_limit;
    /// A picture's name without ".png".
    std::string icon;
    std::string building_ccb;
    /// The ids of the title's texts; the second may be empty.
    std::string dialog;
    std::string value;

    std::string title() const;
};

/// What a civilization gives from a level of prestige on.
struct CivilizationFeature {
    enum Kind { Hero = 1, Dragon = 2, Buff = 3 };
    int type = 0;
    std::string id;
    int unlock_level = 0;

    /// A picture's name; empty for what is not configured.
    std::string icon() const;
    std::string name() const;
    std::string text() const;
    /// The downloaded pictures of heroes, dragons and buffs.
    static void loadArt();
};

/// One civilization: a row of the group "civilization".
struct CivilizationRow {
    int type = 0;
    std::vector<CivilizationFeature> feature;
    /// The fields as they are configured.
    Dictionary row;
};

/// One buff of a level of prestige: a row of "civilization_feature".
struct CivilizationBuff {
    std::string id;
    int type = 0;
    int reputation_level = 0;
    int effectId = 0;
    double effectValue = 0;
    std::string effect_icon;
    std::string dialog;
    std::string effect_dialog;

    /// What it does, in words.
    std::string text() const;
};

class CivilizationController : public Controller<CivilizationController> {
public:
    void initConfigData(const Dictionary& config);
    void fireCommonEvent(std::string_view newKey, const Value& data = {});

    static bool getFunOpen();
    /// 0 for a player without one, else 1 to 3.
    static int getCivilizationType();
    /// The civilization was chosen or changed.
    void setCivilizationType(int type);
    double getCivilizationPrestige() const;
    /// In any civilization; 0 until the server has told it.
    double getCivilizationPrestige(int type) const;
    void setCivilizationPrestige(double prestige);
    /// What the civilization's shop is paid with.
    static double getCivilizationScore();
    static void setCivilizationScore(double score);
    /// Of it, what the player got today.
    double getCivilizationValueLimit() const { return valueLimit_; }
    void setCivilizationValueLimit(double score) { valueLimit_ = score; }
    /// The most that he may get today, with his effects.
    double getCivilizationScoreLimit() const;

    /// Prestige from donations in this period, and the most that there may be.
    static double getNowDonate();
    static void setNowDonate(double prestige);
    double getDonateLimit() const;
    bool checkCanDonateItem();
    /// Prestige from actions in this period by civilization, and the most that there may be in the player's own.
    const std::map<int, double>& getCivilizationBehaviorLimit() const { return behaviorPrestige_; }
    double getActionLimit() const;

    /// Asks the server for the prestige in every civilization.
    void getPrestigeDonateInfo();
    /// Takes in what the server says of it. `initial`: the player is not told what has changed.
    void setAllCivPrestige(const Dictionary& sent, bool initial);

    // Levels of prestige.
    /// By level.
    const std::vector<ReputationLevel>& getReputationGroup() const;
    /// Nothing for an unknown level.
    const ReputationLevel* getReputationLevelDatabyLevel(int level) const;
    /// Nothing only when no level is configured.
    const ReputationLevel* getReputationLevelDatabyPoint(double points) const;
    int getReputaTionLevelByPoint(double points) const;
    /// The level in the player's own civilization; 0 without one.
    int getCurCivilizationPrestigeLevel() const;
    /// Of all civilizations the highest one for type 0.
    int getCivPresigeLevelByType(int type) const;
    bool getIsTopLevel(double points) const;
    std::string getCivPrestigeNameByLevel(int level) const;
    std::string getIconNameByLevel(int level) const;
    Color3 getTitleColorByLevel(int level) const;

    /// Layout of the city's prestige building; empty when the player's level has none.
    std::string getBuildingCCBName() const;
    int getPrestigeBuildingLevel() const;
    int getPrestigeBuildingHeight() const;
    double getPrestigeDonateTime() const { return prestigeDonateTipsTime_; }

    int getCivilizationNum() const { return static_cast<int>(getCivilizationXMLData().size()); }
    std::string getCivilizationNameByType(int type) const;
    static Color3 getCivilizationColorByType(int type);
    /// By type.
    const std::map<int, CivilizationRow>& getCivilizationXMLData() const;
    /// The buffs of a civilization, by level.
    const std::map<int, std::vector<CivilizationBuff>>& getCivilizationFeatureData(int type) const;
    /// Nothing for an unknown id.
    const CivilizationBuff* getCivilizationFeatureIdTbl(std::string_view id) const;
    /// Those of exactly that level.
    const std::vector<CivilizationBuff>& getCivilizationBuffByLevel(int type, int level) const;

    // What a change of civilization costs: a part of the prestige, in percent, and an item.
    inline static double m_changePercent = 0;
    inline static int m_changeNeedItemId = 0;
    inline static int m_changeNeedItemNum = 0;
    /// Before the player's effects.
    inline static double m_civilizationScoreLimit = 0;

private:
    /// Announces a level that the player's civilization never had before.
    void rememberLevel(int civilization) const;

    inline static double prestigeDonateTipsTime_ = 0;
    double valueLimit_ = 0;
    std::map<int, double> allCivPrestige_;
    std::map<int, double> behaviorPrestige_;
    // Read from configuration on first use.
    mutable std::vector<ReputationLevel> levels_;
    mutable std::map<int, CivilizationRow> civilizations_;
    mutable std::map<int, std::map<int, std::vector<CivilizationBuff>>> buffs_;
};

inline CivilizationController& civilizations() { return CivilizationController::getInstance(); }
