// Requests about the arena. `ArenaController` takes their replies.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

class ArenaCommand : public LuaCommandBase {
public:
    /// Hears of a successful reply before the controller does.
    std::function<void(const Dictionary& reply)> callback;

protected:
    using Taker = void (*)(const Dictionary& reply);
    ArenaCommand(std::string name, Taker take) : LuaCommandBase(std::move(name)), take_(take) {}

private:
    void onReply(const Dictionary& reply) override {
        if (callback) callback(reply);
        take_(reply);
    }

    Taker take_;
};

class ArenaInfoCommand : public ArenaCommand {
public:
    ArenaInfoCommand();
};

class ArenaApplyCommand : public ArenaCommand {
public:
    ArenaApplyCommand();
};

class ArenaTroopCommand : public ArenaCommand {
public:
    ArenaTroopCommand();
};

// The replies of these two name the server that the host moves the player to.

class ArenaEnterCommand : public ArenaCommand {
public:
    ArenaEnterCommand();
};

class ArenaLeaveCommand : public ArenaCommand {
public:
    ArenaLeaveCommand();
};
