// Records of the expedition: its kingdoms, what its stages reward, and the results of past ones.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/utility/RewardEntry.h"
#include "host/Value.h"

/// A kingdom in the match.
struct FortressKingdom {
    explicit FortressKingdom(const Dictionary& record);

    int serverid;
    double score;
    std::string name;
    /// Names its flag; empty for the flag that all share.
    std::string banner;
    /// Only past results know.
    bool hasWon;
};

/// Points at which a player or his alliance is rewarded.
struct FortressMilestone {
    enum Type { kPersonal = 1, kAlliance = 2 };

    std::string id;
    Type type;
    double target;
    /// The target of the one before it; 0 for the first.
    double bottom = 0;
    std::string reward;
    std::string name;   ///< text id
    std::string value;  ///< what its reward is worth
    /// A research that the reward asks for, with its level; empty for none.
    std::string scienceId = {};
    int scienceLevel = 0;
};

/// Places of a ranking that win the same.
class FortressStageRankRwdData {
public:
    /// "2-5;REWARD" is a range, "6-;REWARD" all from there on. So is "6;REWARD" in the list of a stage, but when the reward
    /// of a place is looked up, that is place 6 alone.
    explicit FortressStageRankRwdData(const std::string& band);

    std::optional<int> getBottomRank() const { return bottomRank_; }
    /// Nothing for a band without an end.
    std::optional<int> getTopRank() const { return topRank_; }
    const std::string& rwdId() const { return rwdId_; }
    bool isContain(int rank) const;
    bool isWonBy(int rank) const { return isContain(rank) && (!isSingle_ || rank == bottomRank_); }
    void checkAndRequestRewardData() const;
    /// Empty until the host has the reward's definition.
    std::vector<RewardEntry> getRwdData() const { return rewardsOf(rwdId_); }

private:
    std::optional<int> bottomRank_, topRank_;
    bool isSingle_ = false;
    std::string rwdId_;
};

/// What configuration says of a stage.
class FortressStageData {
public:
    explicit FortressStageData(const Dictionary& row);

    int getCurStage() const { return stage_; }
    std::string getName() const;
    /// Ids of the ways to earn points.
    const std::vector<std::string>& getEarnPointWayIds() const { return ways_; }
    const std::vector<FortressStageRankRwdData>& getRankRewardArr() const { return bands_; }
    void checkAndRequestRewardData() const;

private:
    int stage_;
    std::string name_;
    std::vector<std::string> ways_;
    std::vector<FortressStageRankRwdData> bands_;
};

/// How a past stage ended.
struct FortressResult {
    struct Lord {
        std::string uid, name, pic, abbr;
        int picVer;
        int serverId;
        int ranking;
    };

    explicit FortressResult(const Dictionary& record);

    int stage;
    double begintime;  ///< in milliseconds
    /// The winner first.
    std::vector<FortressKingdom> kingdomlist;
    /// By their places.
    std::vector<Lord> userlist;
};
