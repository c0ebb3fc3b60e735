// A daily task: its configuration with what the server last said of it.
#pragma once

#include <memory>
#include <string>

#include "host/Value.h"

struct DailyTaskInfo {
    enum State : int { InProgress = 0, Complete = 1, Claimed = 2 };

    explicit DailyTaskInfo(const Dictionary& row);
    /// What the entry doesn't tell stays as it was.
    void parseServerDic(const Dictionary& sent);

    /// The one task that the page recommends.
    bool isRecommended() const { return type == 1; }
    /// The id of the reward for the main city's present level.
    std::string rewardId() const;

    std::string id;
    /// Text ids; the description takes the target.
    std::string taskName, description;
    /// Rewards by main-city level, and the one of a recommended task.
    std::string taskReward, boxReward;
    std::string icon;
    /// Where its button leads.
    std::string gotype, go;
    int maxPhase = 0;

    int state = InProgress;
    int currPhase = 0;
    int type = 0;
};

using DailyTaskPtr = std::shared_ptr<DailyTaskInfo>;
