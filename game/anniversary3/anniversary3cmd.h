// What the anniversary feast asks of the server.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// How the feast stands: the reply.
constexpr Notification kFeastData{"Anniversary3view:refresh"};
/// A box was opened: its number, counted from 1.
constexpr Notification kFeastBox{"Anniversary3view:getBox"};
/// The player has got his piece of the cake.
constexpr Notification kFeastCake{"Anniversary3view:getCake"};

class Anniversary3Cmd : public LuaCommandBase {
public:
    Anniversary3Cmd() : LuaCommandBase("third.anniversary") {}

    /// The spinner goes whatever the answer is.
    bool handleReceive(const Dictionary& reply) override;

protected:
    void onReply(const Dictionary& params) override;
};

class Anniversary3CakeCmd : public LuaCommandBase {
public:
    explicit Anniversary3CakeCmd(int cakeId) : LuaCommandBase("item.askFor") { putParam("itemId", cakeId); }

protected:
    void onReply(const Dictionary& params) override;
};

class Anniversary3BoxCmd : public LuaCommandBase {
public:
    explicit Anniversary3BoxCmd(int box) : LuaCommandBase("third.anniversary.reward") { putParam("boxIdx", box); }

protected:
    void onReply(const Dictionary& params) override;
};
