// What the expedition asks of the game server.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// The state of the event. Nobody waits for it, so a refusal stays unsaid.
class FortressPointCommand : public LuaCommandBase {
public:
    FortressPointCommand() : LuaCommandBase("newexpidition.activityinfo") {}

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};

/// The reward of a milestone of the player's own points.
class FortressGetMyRwdCommand : public LuaCommandBase {
public:
    explicit FortressGetMyRwdCommand(const std::string& milestone);

protected:
    void onReply(const Dictionary& params) override;
};

/// The same for his alliance's points.
class FortressGetAllRwdCommand : public LuaCommandBase {
public:
    explicit FortressGetAllRwdCommand(const std::string& milestone);

protected:
    void onReply(const Dictionary& params) override;
};

/// The results of past stages.
class FortressGetHistoryCommand : public LuaCommandBase {
public:
    FortressGetHistoryCommand() : LuaCommandBase("newexpidition.rankinfo") {}

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};
