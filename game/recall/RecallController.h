// The event for players who return: a reward a day, and tasks.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

struct RecallTask {
    explicit RecallTask(const Dictionary& sent);

    /// Its configuration row.
    std::string taskid;
    double num = 0;
    double target_num = 0;
    bool isReceived = false;
    Array reward;

    bool isReached() const { return num >= target_num; }
};

class RecallController : public Controller<RecallController> {
public:
    /// The activity whose page shows the tasks.
    static constexpr const char* kActivity = "57150";
    static constexpr int kRewards = 7;

    void initServerData(const Dictionary& login);

    bool isRecallOpen() const;
    /// A reward waits today.
    bool isCanRwdToday() const;
    /// In seconds.
    double endTime() const { return endTime_; }
    /// How many of the daily rewards were taken.
    int receiveNums() const { return receiveNums_; }

    // The daily rewards. Days count from 1.
    void startGetData();
    bool hasData() const { return data_.has_value(); }
    /// Empty for a day that the server hasn't told of.
    Array getRwdDataByDay(int day) const;
    void startRwd();

    void startGetTaskData();
    void startRwdTask(const std::string& id);
    int getTaskCnt() const { return static_cast<int>(taskData_.size()); }
    const RecallTask* getTaskDataById(const std::string& id) const;
    /// Those whose reward waits come first.
    std::vector<std::string> getSortedTaskIds() const;
    int getReceiveTaskCnt() const;
    /// Claimed tasks bring a bonus once there are enough of them.
    bool isSpecialTask() const { return isSpecialTask_; }
    static int getTaskNeedFinishCntToGetBuff();

private:
    void endRwd(double asked, const Dictionary& reply);
    void endGetTaskData(const Dictionary& reply);
    void endRwdTask(const Dictionary& reply);

    double endTime_ = 0;
    double lastRwdTime_ = 0;
    /// All taken, until the login data says otherwise.
    int receiveNums_ = kRewards;
    std::optional<Array> data_;
    std::vector<RecallTask> taskData_;
    bool isSpecialTask_ = false;
};

inline RecallController& recall() { return RecallController::getInstance(); }
