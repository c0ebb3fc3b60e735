// What the newcomers' carnival asks of the game server. The answers go to the `NewUserQuestController`.
#pragma once

#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/newuserquest/CarnivalTask.h"

/// Every task with its progress, and the carnival's time.
class CmdNewUserQuestData : public StrictCommand {
public:
    CmdNewUserQuestData() : StrictCommand("newplayercarnival.get") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// A task's reward. The task counts as claimed from the press on, unless the server refuses.
class CmdNewUserQuestReward : public StrictCommand {
public:
    explicit CmdNewUserQuestReward(CarnivalTaskPtr task)
        : StrictCommand("newplayercarnival.receive"), task_(std::move(task)) {
        putParam("taskId", task_->id);
    }
    void show(int state) const;

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    const CarnivalTaskPtr task_;
};

/// The final reward.
class CmdNewUserQuestEndReward : public StrictCommand {
public:
    CmdNewUserQuestEndReward() : StrictCommand("newplayercarnival.receiveFinal") {
        // There is only one; the server wants a text all the same.
        putParam("id", "nil");
    }

private:
    void onReply(const Dictionary& params) override;
};

/// Tells of a step that the player took. Nobody waits for the answer.
class CmdNewUserQuestTrigger : public StrictCommand {
public:
    explicit CmdNewUserQuestTrigger(int event) : StrictCommand("newplayercarnival.trigger") {
        putParam("event", event);
    }

private:
    void errorCallBack(const Dictionary&) override {}
};
