// The expedition's tasks, and how far the player has come with each.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

/// The progress of the tasks arrived.
constexpr Notification kKingdomQuestRefresh{"kingdom_quest_refresh"};

struct KingdomThroneQuest {
    struct Tier {
        double need;
        double points;
    };

    int type;
    std::string name, describe;  ///< text ids
    /// Empty for none.
    std::string icon;
    std::vector<Tier> tiers;
    /// Nothing until the server has told.
    std::optional<double> currentCount, maxCount;

    /// Of the tiers that are reached.
    double points() const;
    /// How much of its bar is full: each tier has an equal share.
    double filled() const;
};

class KingdomThroneQuestManager : public Controller<KingdomThroneQuestManager> {
public:
    /// What the palace adds to rewards.
    struct PalaceReward {
        std::string rate, num;
    };

    void initQuestInfoFromXML();
    /// Asks for the progress.
    static void getQuestInfo();
    void refreshQuestInfo(const Array& tasks);
    void setOtherScore(double score) { questOtherScore_ = score; }

    const std::vector<KingdomThroneQuest>& QuestInfo() const { return questInfo_; }
    const std::optional<PalaceReward>& palaceReward() const { return palaceReward_; }
    /// Points from tasks and from elsewhere.
    double totalPoints() const;

private:
    std::vector<KingdomThroneQuest> questInfo_;
    std::optional<PalaceReward> palaceReward_;
    double questOtherScore_ = 0;
};

inline KingdomThroneQuestManager& throneQuests() { return KingdomThroneQuestManager::getInstance(); }
