// Today's daily tasks.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

class DailyTaskController : public Controller<DailyTaskController> {
public:
    /// Some task of today has not been rewarded yet.
    bool getNoFinishIconFlag() const;

    std::vector<Dictionary> dailyTaskList;
    int allianceTaskNum = 0;
    std::string boxId;
    int boxState = 0;
};

/// Fetches today's tasks.
class OpenDailyTaskCommand : public LuaCommandBase {
public:
    explicit OpenDailyTaskCommand(int type) : LuaCommandBase("daily.task.info"), type(type) {}
    static std::shared_ptr<OpenDailyTaskCommand> create(int type) {
        return std::make_shared<OpenDailyTaskCommand>(type);
    }

    const int type;

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};
