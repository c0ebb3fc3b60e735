#include "game/avatar/AvatarController.h"
#include "game/controller/TriggerEventUtils.h"

#include <memory>

#include "CommonLib/LuaCommandBase.h"
#include "game/WorldMapView/WorldCityItems.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/LuaActivityController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

namespace {

enum Action {
    WishingTreePush = 8,
    MessageAvatarActivate = 9,
    MessageKillMonsterNum = 10,
    CallFriendsTimeCount = 11,
    MessageSendReward = 12,
    MessageItemExchange = 13,
    MessageReflushEggs = 14,
    MessageReflushGold = 15,
};

/// All reports share one command name: a reply belongs to the report of its type.
class TriggerActivityCmd : public LuaCommandBase {
public:
    explicit TriggerActivityCmd(int type) : LuaCommandBase("trigger.activity"), type_(type) { putParam("type", type); }

    bool handleReceive(const Dictionary& reply) override {
        if (reply.text("cmd") != getName()) return false;
        const Dictionary params = reply.dictionary("params");
        return params.empty() || params.has("errorCode") || params.integer("type") == type_;
    }

private:
    int type_;
};

void post(Notification name, const Value& object = {}) {
    CCSafeNotificationCenter::postNotification(name, object);
}

void sendReward(const Array& rewards) {
    PortActController::flyReward(rewards, true);
    CCCommonUtilsForLua::flyHint(RewardController::retReward(rewards));
    post(MSG_REFREASH_TOOL_DATA);
}

/// The player who lives on the tile that a push names; empty when there is none.
HostRef playerOfTile(const Dictionary& push) {
    if (!push.has("worldpointid")) return {};
    return WorldController::getCityInfoByIndex(push.integer("worldpointid")).getPlayerInfo();
}

}  // namespace

void TriggerEventUtils::handleEvent(const Dictionary& push) {
    const Dictionary params = push.dictionary("params");
    switch (push.integer("type")) {
        case WishingTreePush:
            return post(kWishItemUsed);
        case MessageAvatarActivate:
            return AvatarController::handleActiveAvatar(params);
        case MessageKillMonsterNum:
            return LuaActivityController::getInstance().onMonsterKillCntChange(params);
        case CallFriendsTimeCount:
            return post(kActivityReported, params);
        case MessageSendReward:
            if (params.has("reward_list")) sendReward(params.array("reward_list"));
            return;
        case MessageItemExchange:
            return post(kCoupletsExchanged);
        case MessageReflushEggs:
            return LuaActivityController::getInstance().retEggsData(params);
        case MessageReflushGold:
            if (!params.has("gold")) return;
            GlobalData::playerInfo().setGold(params.number("gold"));
            return post(MSG_CITY_RESOURCES_UPDATE);
        default:
            return;
    }
}

void TriggerEventUtils::handleOverLap(const Dictionary& push) {
    const HostRef player = playerOfTile(push);
    if (!player || !push.has("overlap")) return;
    const int index = push.integer("worldpointid");
    const Dictionary overlap = push.dictionary("overlap");
    player.set("overlapStatus", overlap["sid"]);
    player.set("overlapCnt", overlap["count"]);
    player.set("overlapEndTime", overlap["set"]);
    post(MSG_RECREATE_MAP_CITY, index);
    if (WorldMapView::instance()) addOverLapPlusLabel(index);
}

void TriggerEventUtils::handleWorldCityAvatar(const Dictionary& push) {
    const HostRef player = playerOfTile(push);
    if (!player) return;
    player.set("status", push["sid"]);
    player.set("statusStamp", GlobalData::changeTime(push.number("set")));
    post(MSG_RECREATE_MAP_CITY, push.integer("worldpointid"));
}

void TriggerEventUtils::triggerMonsterProGet() {
    constexpr int kMonsterProgress = 49;
    std::make_shared<TriggerActivityCmd>(kMonsterProgress)->send();
}

void TriggerEventUtils::askForShare(CallFriends kind) { std::make_shared<TriggerActivityCmd>(kind)->send(); }

void TriggerEventUtils::triggerShare(const std::string& action) {
    if (action.empty()) return;
    constexpr int kShared = 47;
    const auto command = std::make_shared<TriggerActivityCmd>(kShared);
    command->putParam("action", action);
    command->send();
}

void TriggerEventUtils::useItemToTarget(const std::string& playerUid, const std::string& itemId) {
    if (playerUid.empty() || itemId.empty()) return;
    constexpr int kUseItem = 45;
    const auto command = std::make_shared<TriggerActivityCmd>(kUseItem);
    command->putParam("uid", playerUid);
    command->putParam("item_id", itemId);
    command->send();
}
