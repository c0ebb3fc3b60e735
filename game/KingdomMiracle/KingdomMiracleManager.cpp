/*
 * Sends the players' questions about miracles to the server and works out how a defence moves
 * between two reports. A question is a command that takes its parameters when it is made and, once
 * answered, posts the reply as a notification. Callers therefore get nothing back and must observe
 * the matching notification before the answer arrives. Sending a march home is the exception: it
 * is a plain request whose reply isn't passed on.
 */
#include "game/KingdomMiracle/KingdomMiracleManager.h"

#include <algorithm>

#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "game/KingdomMiracle/MiracleNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

// The reply is posted whole and to all observers, so each must check for itself which miracle it
// is about.
class MiracleDetailCommand : public LuaCommandBase {
public:
    explicit MiracleDetailCommand(int worldId) : LuaCommandBase("miracle.detail") { putParam("worldid", worldId); }

private:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kMiracleData, params);
    }
};

// Checking a name and setting it take the same parameters and differ in the command and in what is
// done with the reply.
class MiracleNameCmd : public LuaCommandBase {
public:
    MiracleNameCmd(std::string command, const std::string& name, int worldId) : LuaCommandBase(std::move(command)) {
        putParam("nickName", name);
        putParam("worldid", worldId);
    }
};

class MiracleNameCheckCmd : public MiracleNameCmd {
public:
    MiracleNameCheckCmd(const std::string& name, int worldId)
        : MiracleNameCmd("pvp.kingdom.miracle.name.check", name, worldId) {}

private:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(MSG_NICKNAME_CHECKED, params);
    }
};

class MiracleNameSetCmd : public MiracleNameCmd {
public:
    MiracleNameSetCmd(const std::string& name, int worldId)
        : MiracleNameCmd("pvp.kingdom.miracle.name.set", name, worldId) {}

private:
    void onReply(const Dictionary& params) override {
        // The gold is dealt with before the notification goes out, so observers run only after
        // that is done.
        takeGold(params);
        CCSafeNotificationCenter::postNotification(MSG_NICKNAME_CHANGED, params);
    }
};

}  // namespace

// The time gone by is taken as a share of the whole span. With value 200, most 1000, start 100 and
// end 300, at 150 the share is 0.25: a defence being mended stands at 200 + 800 * 0.25 = 400, a
// falling one at 200 * 0.75 = 150. After the end the share passes 1, and the clamp holds the
// result at most or at 0. Before the start, or with no span, the share is 0. Other states return
// the value as reported. The most must not be negative, as clamp needs its bounds in order.
double MiracleDefence::at(double now) const {
    const double length = std::max(0.0, end - start);
    const double share = length > 0 ? std::max(0.0, now - start) / length : 0;
    if (state == KingdomMiracleState::Fixing) return std::clamp(value + (most - value) * share, 0.0, most);
    if (state == KingdomMiracleState::Destroying) return std::clamp(value * (1 - share), 0.0, most);
    return value;
}

void KingdomMiracleManager::getMiracleDetail(int worldId) { std::make_shared<MiracleDetailCommand>(worldId)->send(); }

void KingdomMiracleManager::retreatMiracleMember(const std::string& march) {
    // No view is tied to the request and no handler is given, so a caller that shows the garrison
    // must ask for it again to see the march gone.
    request(nullptr, "kingdom.member.retreat.building", {{"uuid", march}});
}

void KingdomMiracleManager::checkMiracleName(const std::string& name, int worldId) {
    std::make_shared<MiracleNameCheckCmd>(name, worldId)->send();
}

void KingdomMiracleManager::changeMiraclName(const std::string& name, int worldId) {
    std::make_shared<MiracleNameSetCmd>(name, worldId)->send();
}
