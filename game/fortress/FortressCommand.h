// What the expedition asks of the game server.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// A reply with an error code is a refusal, even when that is empty. Nobody waits for most answers, so it stays unsaid.
class FortressCommand : public LuaCommandBase {
protected:
    using LuaCommandBase::LuaCommandBase;
    void onReply(const Dictionary& params) final {
        if (!params.has("errorCode")) take(params);
    }
    void errorCallBack(const Dictionary&) override {}
    virtual void take(const Dictionary& params) = 0;
};

/// The state of the event.
class FortressPointCommand : public FortressCommand {
public:
    FortressPointCommand() : FortressCommand("newexpidition.activityinfo") {}

protected:
    void take(const Dictionary& params) override;
};

/// The reward of a milestone of the player's own points.
class FortressGetMyRwdCommand : public FortressCommand {
public:
    explicit FortressGetMyRwdCommand(const std::string& milestone);

protected:
    void take(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// The same for his alliance's points.
class FortressGetAllRwdCommand : public FortressCommand {
public:
    explicit FortressGetAllRwdCommand(const std::string& milestone);

protected:
    void take(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// The results of past stages.
class FortressGetHistoryCommand : public FortressCommand {
public:
    FortressGetHistoryCommand() : FortressCommand("newexpidition.rankinfo") {}

protected:
    void take(const Dictionary& params) override;
};
