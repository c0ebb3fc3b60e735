// What the newcomers' carnival asks of the game server. The answers go to the `NewUserQuestController`.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Every task with its progress, and the carnival's time.
class CmdNewUserQuestData : public LuaCommandBase {
public:
    CmdNewUserQuestData() : LuaCommandBase("newplayercarnival.get") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// A task's reward.
class CmdNewUserQuestReward : public LuaCommandBase {
public:
    CmdNewUserQuestReward(const std::string& taskId, int day)
        : LuaCommandBase("newplayercarnival.receive"), taskId_(taskId), day_(day) {
        putParam("taskId", taskId);
    }

private:
    void onReply(const Dictionary& params) override;

    const std::string taskId_;
    const int day_;
};

/// The final reward.
class CmdNewUserQuestEndReward : public LuaCommandBase {
public:
    CmdNewUserQuestEndReward() : LuaCommandBase("newplayercarnival.receiveFinal") {
        // There is only one; the server wants a text all the same.
        putParam("id", "nil");
    }

private:
    void onReply(const Dictionary& params) override;
};
