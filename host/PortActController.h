// The harbour's timed reward, and rewards that fly to where they are kept.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/Notification.h"

/// The rewards for a new player's days changed.
constexpr Notification MSG_NEW_PLAYER_REWARD{"msg.new.player.rd"};
/// Rewards that flew in have arrived.
constexpr Notification Msg_PortAct_RemoveLayerColor{"Msg_PortAct_RemoveLayerColor"};

class PortActController {
public:
    /// Plays the fly-in of an array of rewards.
    static void flyReward(const Value& rewards, bool flag) { host().call("flyReward", rewards, flag); }
    /// The timed reward; empty when there is none.
    static std::string getRewardInfo() { return host().call<std::string>("getRewardInfo"); }
    /// When the timed reward may be taken, in seconds.
    static double getRemainTimes() { return host().call<double>("getRemainTimes"); }
    /// Takes it.
    static void startTimeRwd() { host().call("startTimeRwd"); }

    // What a new player gets on the first seven days that he comes.
    /// Today's reward: 1 once it was taken.
    static int m_isRdLoginDay() { return host().get<int>("m_isRdLoginDay"); }
    /// The rewards for a new player's first days, by the day; empty for everybody else.
    static Dictionary m_newPalyerRDMap() { return host().get<Dictionary>("m_newPalyerRDMap"); }
    static int m_newLoginDay() { return host().get<int>("m_newLoginDay"); }
    /// Today's reward was taken.
    static bool getNewHaveGetReward() { return host().call<int>("getNewHaveGetReward") == 1; }
    /// The last day whose reward was taken; 0 before the first.
    static int getNewLoginDay() { return host().call<int>("getNewLoginDay"); }
    /// Nothing for a day without one.
    static Value getNewRewardArray(int day) { return host().call("getNewRewardArray", day); }
    /// Takes today's reward; `MSG_NEW_PLAYER_REWARD` is posted when it is there.
    static void startGetNewPlayerRD() { host().call("startGetNewPlayerRD"); }
    /// The timed reward waits.
    static bool isCanRwd() { return host().call<bool>("isCanRwd"); }

private:
    static HostRef host() { return HostRef::named("PortActController"); }
};
