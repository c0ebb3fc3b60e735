// Today's daily tasks, and the boxes that they open.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/Tavern/DailyTaskInfo.h"

class DailyTaskController : public Controller<DailyTaskController> {
public:
    /// Takes today's tasks in; those that configuration doesn't know are left out.
    void initDailyTask(const Array& sent);
    /// A task's reward was claimed.
    void updateTask(const std::string& id);

    /// In the order in which the server lists them.
    const std::vector<DailyTaskPtr>& getCurTasks() const { return curTaskList_; }
    /// One of today's tasks, or nothing.
    DailyTaskPtr getDailyTaskInfo(const std::string& id) const;
    /// Any task that configuration knows.
    DailyTaskPtr getConfiguredTask(const std::string& id);
    /// Some task of today has not been rewarded yet.
    bool getNoFinishIconFlag() const;
    /// Closes every popup and takes the player to where one of today's tasks is done.
    void goActTarget(const std::string& id) const;

    /// Claims a task.
    static void getReward(const std::string& taskId, bool fliesIn = true);
    /// Claims the next box. The server knows which: those of the points in their order, and the day's box at last.
    void getBoxReward(int pointBox = 0) const;
    /// The definition of what the day's box holds; empty before the tasks have come.
    std::string getTodayBoxRewardId() const;
    /// Of pairs such as "5;81001|10;81002" the one for the main city's level, else the last.
    static std::string getRewardBylevel(const std::string& rewards);

    /// The day's points: one for each claimed task.
    int allianceTaskNum = 0;
    /// The points up to which boxes have been claimed.
    int m_boxOpenIndex = 0;
    /// Names the reward of the day's box.
    std::string boxId;
    /// The day's box was claimed.
    bool isDayBoxClaimed = false;

private:
    bool readConfiguration();

    std::map<std::string, DailyTaskPtr> dtaskList_;
    std::map<std::string, std::string> boxList_;
    std::vector<DailyTaskPtr> curTaskList_;
};

inline DailyTaskController& dailyTasks() { return DailyTaskController::getInstance(); }
