// What the anniversary feast asks of the server. Only a refusal to tell how it stands is shown.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// How the feast stands: the reply.
constexpr Notification kFeastData{"Anniversary3view:refresh"};
/// The answer about a box: the reply, with the box's number, counted from 1, as "box_index".
constexpr Notification kFeastBox{"Anniversary3view:getBox"};
/// The player has got his piece of the cake.
constexpr Notification kFeastCake{"Anniversary3view:getCake"};

class Anniversary3Cmd : public StrictCommand {
public:
    Anniversary3Cmd() : StrictCommand("third.anniversary") {}

protected:
    void onReply(const Dictionary& params) override;
};

class Anniversary3CakeCmd : public StrictCommand {
public:
    explicit Anniversary3CakeCmd(int cakeId) : StrictCommand("item.askFor") { putParam("itemId", cakeId); }

    /// Nothing in the answer is read, so an empty one is as good.
    bool handleReceive(const Dictionary& reply) override;

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};

class Anniversary3BoxCmd : public StrictCommand {
public:
    explicit Anniversary3BoxCmd(int box) : StrictCommand("third.anniversary.reward") { putParam("boxIdx", box); }

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};

/// The request of that name, to be sent: "cmdAnniversary3", "cmdAnniversary3Cake" about an item, or "cmdAnniversary3Box" about a
/// box. Nothing for any other.
std::shared_ptr<LuaCommandBase> createCmd(std::string_view name, int about = 0);
