// The kingdom expedition: its stages, the two kingdoms in it, its rewards, and what the host asks about it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/fortress/FortressData.h"
#include "host/Value.h"

class FortressController : public Controller<FortressController> {
public:
    static constexpr char kActivity[] = "57155";
    /// Stages that have rules of their own. Up to `kMatched` the event has not begun.
    enum Stage {
        kBeforeMatching = 0,
        kMatching = 1,
        kMatched = 2,
        kGathering = 3,
        kMonsters = 4,
        kResearch = 6,
        kTraining = 7,
        kThroneBattle = 8
    };

    void parseConfig(const Dictionary& login);

    // The state of the event: from its own parameters, and from the server's answer.
    void parseActivityPanelInfo(const Dictionary& info);
    void endGetPointData(const Dictionary& info) { parseActivityPanelInfo(info); }
    static void startGetPointData();

    int getCurStage() const { return curStage_; }
    double getMyPoint() const { return myPoint_; }
    double getMyAlliancePoint() const { return myAllPoint_; }
    /// The points that milestones of this type go by.
    double pointsFor(FortressMilestone::Type type) const {
        return type == FortressMilestone::kAlliance ? myAllPoint_ : myPoint_;
    }
    /// 0 without a place.
    int getMyCurRank() const { return myCurRank_; }
    /// The player's own kingdom first, once both are known.
    const std::vector<FortressKingdom>& countryData() const { return countryData_; }

    // What the stages are worth.
    /// Nothing for a stage that configuration doesn't know.
    const FortressStageData* getCurStageData();
    static std::string getFortressStageName(int stage);
    /// Empty for a place that wins nothing.
    static std::string getRwdIdByRankAndStage(int rank, int stage);
    /// The milestones of this stage for the player's castle, the nearest first.
    std::vector<FortressMilestone> getPointArrayByType(FortressMilestone::Type type) const;
    bool isHasGetReward(const std::string& milestone) const;
    /// A milestone is reached whose reward nobody took yet.
    bool isHasRewardNotGet() const;
    static void startGetReward(const FortressMilestone& milestone);
    void endGetMyRwd(const Dictionary& reply);
    void endGetAllRwd(const Dictionary& reply);

    // Past stages, the latest first.
    static void startGetHistoryData();
    void endGetHistoryData(const Dictionary& reply);
    const std::vector<FortressResult>& historyData() const { return historyData_; }

    // Servers and thrones.
    /// Where the player is at home, also while he visits another server.
    static int getMyOwnServerId();
    /// The opponent's server; 0 when none is known.
    int getTargetServerId() const;
    int getKingThroneServerId() const { return getTargetServerId(); }
    /// True while the player may go to that server: the opponent's, or back home.
    bool checkServerCanJoin(int serverId) const;
    bool isSelfThroneOccupied() const { return isMyThroneOccupy_; }
    bool isOpponentThroneOccupied() const { return isOccupyOtherThrone_; }
    int getKingThroneQianChengCnt() const { return extCnt_; }
    bool canJoinWKActivity() const;

    /// The castle level from which a player takes part.
    int openLevel = 0;
    int m_maxAllot = 999999999;
    int m_healEff = 0;
    /// The part of a kingdom's points that goes to whoever holds its throne at the end.
    double throneRate = 0;

private:
    void takeClaim(const Dictionary& reply);

    int curStage_ = 0;
    double myPoint_ = 0;
    double myAllPoint_ = 0;
    int myCurRank_ = 0;
    std::vector<FortressKingdom> countryData_;
    /// Ids of the milestones whose rewards were taken.
    Array rewardedList_;
    int extCnt_ = 0;
    bool isMyThroneOccupy_ = false;
    bool isOccupyOtherThrone_ = false;
    std::map<int, FortressStageData> stageDatas_;
    std::vector<FortressResult> historyData_;
};

inline FortressController& expedition() { return FortressController::getInstance(); }
