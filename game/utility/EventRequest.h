// What events with few requests share: how a refusal is told, and how rewards arrive.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/CommonHints.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

/// A reply that names an error, even an empty one, is a refusal.
class EventRequest : public LuaCommandBase {
public:
    EventRequest(std::string name, std::function<void(const Dictionary& reply)> take)
        : LuaCommandBase(std::move(name)), take_(std::move(take)) {}

protected:
    void onReply(const Dictionary& reply) override {
        if (!reply.has("errorCode")) take_(reply);
    }
    void errorCallBack(const Dictionary& refusal) override {
        CCCommonUtilsForLua::flyText(getLang(refusal.text("errorCode")));
    }

private:
    std::function<void(const Dictionary& reply)> take_;
};

/// They fly in, and a hint names them.
inline void flyInRewards(const Array& rewards) {
    if (rewards.empty()) return;
    PortActController::flyReward(rewards, true);
    CCCommonUtilsForLua::flyHint(RewardController::retReward(rewards));
}
