// Requests about the arena. `ArenaController` takes their replies.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class ArenaInfoCommand : public LuaCommandBase {
public:
    ArenaInfoCommand() : LuaCommandBase("arena.info") {}

private:
    void onReply(const Dictionary& reply) override;
};

class ArenaApplyCommand : public LuaCommandBase {
public:
    ArenaApplyCommand() : LuaCommandBase("arena.apply") {}

private:
    void onReply(const Dictionary& reply) override;
};

class ArenaTroopCommand : public LuaCommandBase {
public:
    ArenaTroopCommand() : LuaCommandBase("show.arena.army") {}

private:
    void onReply(const Dictionary& reply) override;
};

/// The reply names the server that the host moves the player to.
class ArenaEnterCommand : public LuaCommandBase {
public:
    ArenaEnterCommand() : ArenaEnterCommand("arena.enter") {}

protected:
    explicit ArenaEnterCommand(std::string name) : LuaCommandBase(std::move(name)) {}

private:
    void onReply(const Dictionary& reply) override;
};

class ArenaLeaveCommand : public ArenaEnterCommand {
public:
    ArenaLeaveCommand() : ArenaEnterCommand("arena.leave") {}
};
