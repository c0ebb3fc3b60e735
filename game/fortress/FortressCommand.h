// What the expedition asks of the game server.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Nobody waits for most answers: a refusal stays unsaid.
class FortressCommand : public StrictCommand {
protected:
    using StrictCommand::StrictCommand;
    void errorCallBack(const Dictionary&) override {}
};

/// The state of the event.
class FortressPointCommand : public FortressCommand {
public:
    FortressPointCommand() : FortressCommand("newexpidition.activityinfo") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// The reward of a milestone of the player's own points.
class FortressGetMyRwdCommand : public FlyTextCommand {
public:
    explicit FortressGetMyRwdCommand(const std::string& milestone);

protected:
    void onReply(const Dictionary& params) override;
};

/// The same for his alliance's points.
class FortressGetAllRwdCommand : public FlyTextCommand {
public:
    explicit FortressGetAllRwdCommand(const std::string& milestone);

protected:
    void onReply(const Dictionary& params) override;
};

/// The results of past stages.
class FortressGetHistoryCommand : public FortressCommand {
public:
    FortressGetHistoryCommand() : FortressCommand("newexpidition.rankinfo") {}

protected:
    void onReply(const Dictionary& params) override;
};
