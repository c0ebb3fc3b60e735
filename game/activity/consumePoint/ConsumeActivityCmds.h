// The requests of the event about spending gold.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/CCSafeNotificationCenter.h"

/// How things stand, with the reply.
constexpr Notification kConsumeInfo{"consumeActivity_info"};
/// A tier was claimed, with the reply.
constexpr Notification kConsumeClaimed{"consumeActivity_get_info"};

class ConsumeActivityInfoCmd : public LuaCommandBase {
public:
    ConsumeActivityInfoCmd() : LuaCommandBase("continuedcost.info") {}

private:
    void onReply(const Dictionary& info) override { CCSafeNotificationCenter::postNotification(kConsumeInfo, info); }
};

/// Claims a tier, where the server doesn't pay it out by itself.
class ConsumeActivityGetCmd : public LuaCommandBase {
public:
    explicit ConsumeActivityGetCmd(int getLv) : LuaCommandBase("continuedcost.reward") { putParam("getLv", getLv); }

private:
    void onReply(const Dictionary& claimed) override {
        CCSafeNotificationCenter::postNotification(kConsumeClaimed, claimed);
    }
};
