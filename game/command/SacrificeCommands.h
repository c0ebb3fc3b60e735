// Requests to the wishing pool.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

constexpr Notification kPrayInfo{"user.pray.info"};
constexpr Notification kPray{"user.pray"};

/// Fetches what the pool offers today.
class SacrificeGetCommand : public LuaCommandBase {
public:
    SacrificeGetCommand() : LuaCommandBase("user.pray.info") {}

private:
    void onReply(const Dictionary& params) override;
};

/// Prays for a resource. The gold and the amount are those that the player was shown.
class SacrificeBuyCommand : public LuaCommandBase {
public:
    SacrificeBuyCommand(int resource, int gold, int num) : LuaCommandBase("user.pray") {
        putParam("resource", resource);
        putParam("gold", gold);
        putParam("num", num);
    }

private:
    void onReply(const Dictionary& params) override;
};
