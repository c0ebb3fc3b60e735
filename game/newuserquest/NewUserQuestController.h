// The carnival of a player's first days.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/newuserquest/CarnivalTask.h"
#include "game/utility/RewardEntry.h"

class NewUserQuestController : public Controller<NewUserQuestController> {
public:
    enum FinalState : int { FinalOpen = 1, FinalReached = 2, FinalClaimed = 3 };

    void initData(const Dictionary& login);
    void praseData(const Dictionary& reply);
    void parsePushTask(const Dictionary& push);
    void parseBegin();
    /// Tells the server of a step that the player took, while the carnival is open.
    void Trigger(int event);

    /// Asks for the tasks, once the carnival has begun.
    void sendGetQuestData();
    void updateTask(const std::string& id, int state);
    /// A `CarnivalTask::State`.
    int getTaskState(const std::string& id);
    /// The tasks of a day that the server has told of; claimable ones first, claimed ones last.
    std::vector<CarnivalTaskPtr> getTasksOfDay(int day) const;
    int getRewardQuestCount(int day) const;

    /// The account takes no part in it.
    void setIsOldAccount(bool isOld);
    bool isOpen() const;
    /// Tasks whose reward waits.
    int getRewardQuestCount() const;
    /// Opens the carnival, on a new day of it with fresh tasks.
    void openView();

    /// The items of "goods,200201,5|goods,200100,1"; other kinds of reward are left out.
    static Array getRewardTable(const std::string& rewards);

    static constexpr int kLastDay = 7;

    bool begin = false;
    /// In percent.
    int finalScore = 0;
    int finalStatus = 0;
    std::vector<RewardEntry> finalReward;
    /// The carnival's end in world seconds; 0 before its data has come.
    double m_activeTime = 0;
    /// The player's day in it, as the server counts.
    int regDay = 0;

private:
    std::map<std::string, CarnivalTaskPtr>& questData();
    /// The task that the server tells of, or nothing.
    CarnivalTaskPtr takeTask(const Dictionary& sent);
    void openCarnvialView() const;

    std::map<std::string, CarnivalTaskPtr> questData_;
    std::map<int, std::vector<CarnivalTaskPtr>> sevenDayInfo_;
    std::optional<bool> isOldAccount_;
    /// The screen opens with the next data.
    bool openPopupView_ = false;
};

inline NewUserQuestController& carnival() { return NewUserQuestController::getInstance(); }
