// The event for players who return.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class RecallController : public Controller<RecallController> {
public:
    void initServerData(const Dictionary& login);

    bool isRecallOpen() const;
    /// A reward waits today.
    bool isCanRwdToday() const;

private:
    /// Times in seconds.
    double endTime_ = 0;
    double lastRewardTime_ = 0;
    static constexpr int kRewards = 7;
    /// All taken, until the login data says otherwise.
    int rewardCount_ = kRewards;
};
