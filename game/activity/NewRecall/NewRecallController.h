// The event in which players call back their friends: who calls enters their codes, who returned finds rewards and tasks.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewRecallController : public Controller<NewRecallController> {
public:
    struct Friend {
        explicit Friend(const Dictionary& sent);

        std::string name;
        std::string allianceName;
    };
    struct Info {
        explicit Info(const Dictionary& sent);

        // For who returned. Days count from 1.
        std::string code;
        int curDay = 0;
        bool todayGet = false;
        /// The rewards of each day.
        std::vector<Array> loginRewardArr;

        // For who calls.
        std::vector<Friend> inviteArr;
        int maxCount = 0;
    };
    struct Task {
        std::string taskId;
        bool isDone = false;
    };

    void initData(const Dictionary& login);
    void fireCommonEvent(std::string_view newKey, const Value& data);

    static bool getFunOpen();
    /// The event goes on, for this player.
    bool checkTimeRight() const;
    /// What is left of the event; empty when it is over.
    std::string getLeftTime() const;
    /// The player is one who returned.
    bool isUnActivity() const { return userType_ == "0"; }

    void getDataInfo();
    /// Nothing before it has arrived.
    const Info* getInfo() const { return info_ ? &*info_ : nullptr; }
    void getDailyReward();
    void getDailyTask();
    /// Nothing before they have arrived.
    const std::vector<Task>* getTaskInfo() const { return tasks_ ? &*tasks_ : nullptr; }
    /// Calls the friend with this code back.
    void addActivityCode(const std::string& code);

private:
    /// "1" for who calls, "0" for who returned; empty for players without the event.
    std::string userType_;
    /// In seconds.
    double endTime_ = 0;
    std::optional<Info> info_;
    std::optional<std::vector<Task>> tasks_;
};

inline NewRecallController& newRecall() { return NewRecallController::getInstance(); }
