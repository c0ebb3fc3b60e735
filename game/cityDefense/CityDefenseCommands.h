// Requests about the city's wall. A reply reaches the screen as a notification.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notification.h"

constexpr Notification kWallRepaired{"add_defense_callback"};
constexpr Notification kFireIsOut{"buy_defense_callback"};

/// The free repair.
class AddDefenseCommand : public LuaCommandBase {
public:
    AddDefenseCommand() : LuaCommandBase("world.user.rcd") {}

private:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kWallRepaired, params);
    }
};

/// Puts the fire out for gold.
class BuyCityDefCommand : public LuaCommandBase {
public:
    BuyCityDefCommand() : LuaCommandBase("buy.citydef") {}

private:
    void onReply(const Dictionary& params) override { CCSafeNotificationCenter::postNotification(kFireIsOut, params); }
};
