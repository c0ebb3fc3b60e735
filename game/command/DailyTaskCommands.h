// What the daily tasks ask of the game server. Their answers go to the `DailyTaskController`.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class DailyTaskCommand : public StrictCommand {
protected:
    using StrictCommand::StrictCommand;
    void errorCallBack(const Dictionary& params) override;
};

/// Today's tasks.
class OpenDailyTaskCommand : public DailyTaskCommand {
public:
    OpenDailyTaskCommand() : DailyTaskCommand("daily.task.info") {}

private:
    void onReply(const Dictionary& params) override;
};

/// A task's reward. `fliesIn` shows it on its way.
class DailyTaskRewardCommand : public DailyTaskCommand {
public:
    DailyTaskRewardCommand(std::string taskId, bool fliesIn);

private:
    void onReply(const Dictionary& params) override;

    const std::string taskId_;
    const bool fliesIn_;
};

/// The next box. `pointBox` is the one that the player tapped, 0 for the day's box.
class DailyTaskBoxRewardCommand : public DailyTaskCommand {
public:
    explicit DailyTaskBoxRewardCommand(int pointBox) : DailyTaskCommand("daily.task.box.reward"), pointBox_(pointBox) {}

private:
    void onReply(const Dictionary& params) override;

    const int pointBox_;
};
