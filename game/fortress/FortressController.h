// The kingdom expedition: its stages, the two kingdoms in it, and what the host asks about them.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class FortressController : public Controller<FortressController> {
public:
    /// Stages that other features ask for. Up to `kMatched` the event has not begun.
    enum Stage { kMatched = 2, kGathering = 3, kMonsters = 4, kResearch = 6, kTraining = 7, kThroneBattle = 8 };

    void parseConfig(const Dictionary& login);
    /// The state of the event, as the server tells it with the event and in its replies.
    void parseActivityPanelInfo(const Dictionary& info);
    /// Asks for the points and the state of the event.
    void startGetPointData();
    /// The player or his alliance has reached a milestone whose reward nobody took yet.
    bool isHasRewardNotGet() const;

    int getCurStage() const { return curStage_; }
    int getKingThroneQianChengCnt() const { return extraCount_; }
    /// True while the player may go to that server: the opponent's, or back home.
    bool checkServerCanJoin(int serverId) const;
    /// The opponent's server; 0 when none is known.
    int getKingThroneServerId() const;
    /// Where the player is at home, also while he visits another server.
    static int getMyOwnServerId();
    static std::string getFortressStageName(int stage);
    bool canJoinWKActivity() const;

    int openLevel = 0;
    int m_maxAllot = 999999999;
    int m_healEff = 0;
    double throneRate = 0;

private:
    bool isClaimed(const std::string& milestone) const;

    int curStage_ = 0;
    int extraCount_ = 0;
    double myPoint_ = 0;
    double myAllPoint_ = 0;
    /// Ids of the milestones whose rewards were taken.
    Array rewardedList_;
    /// The kingdoms' records, each with its "serverid".
    Array kingdoms_;
};
