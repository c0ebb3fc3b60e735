// Requests about the city's wall. Their replies change the host's state of it, whether a screen is open or not.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

constexpr Notification kWallRepaired{"add_defense_callback"};
constexpr Notification kFireIsOut{"buy_defense_callback"};

/// The free repair.
class AddDefenseCommand : public LuaCommandBase {
public:
    AddDefenseCommand() : LuaCommandBase("world.user.rcd") {}

private:
    void onReply(const Dictionary& reply) override;
};

/// Puts the fire out for gold.
class BuyCityDefCommand : public LuaCommandBase {
public:
    BuyCityDefCommand() : LuaCommandBase("buy.citydef") {}

private:
    void onReply(const Dictionary& reply) override;
};
