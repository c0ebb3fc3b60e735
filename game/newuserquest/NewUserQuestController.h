// The carnival of a player's first days.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewUserQuestController : public Controller<NewUserQuestController> {
public:
    void initData(const Dictionary& login);
    void parsePushTask(const Dictionary& push);
    void parseBegin();
    /// Tells the server of a step that the player took, while the carnival is open.
    void Trigger(int event);

    /// Asks for the tasks, once the carnival has begun.
    void sendGetQuestData();
    /// The account takes no part in it.
    void setIsOldAccount(bool isOld);
    bool isOpen() const;
    /// Tasks whose reward waits.
    int getRewardQuestCount() const;
    /// Opens the carnival, on a new day of it with fresh tasks.
    void openView();

    bool begin = false;
    int finalScore = 0;
    int finalStatus = 0;
    /// The carnival's end in world seconds; 0 before its data has come.
    double m_activeTime = 0;
    /// The player's day in it, as the server counts.
    int regDay = 0;
    /// Configured tasks by id, each with what the server last said of it.
    std::map<std::string, Dictionary>& quests();

private:
    void praseData(const Dictionary& reply);
    /// True when the task can be claimed now.
    bool takeTask(const Dictionary& sent);
    void openCarnvialView() const;

    std::map<std::string, Dictionary> quests_;
    std::optional<bool> isOldAccount_;
    bool opensWithData_ = false;
};
