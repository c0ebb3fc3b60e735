/*
 * Carries small event mechanics between server and client in both directions. A push enters
 * through one of the three handle functions, which write to the player record of a map tile, pass
 * the parameters to the controller concerned, or post a notification. A report leaves through
 * report(), which wraps a type and its parameters in one TriggerActivityCmd and returns what
 * send() says. No state is kept between calls, so replies find their report by the type alone.
 */
#include "game/controller/TriggerEventUtils.h"
#include "CommonLib/Display.h"
#include "game/avatar/AvatarController.h"

#include <memory>

#include "CommonLib/LuaCommandBase.h"
#include "game/WorldMapView/WorldCityItems.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/LuaActivityController.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/Notifications.h"

namespace {

// Values of "type" in a push, as handleEvent() tells them apart. They are agreed with the server,
// so a number must not change on this side alone.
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

/// What is reported to the server, told apart by its "type".
enum Report {
    // CallFriends in the header takes 50 to 52 from this same range, because askForShare() passes
    // its kind to report(). A new value here must avoid those too, or replies to the two could no
    // longer be told apart.
    RefreshEggs = 41,
    GetEggs = 42,
    BreakEgg = 43,
    ExchangeCharacters = 44,
    UseItem = 45,
    Wish = 46,
    Share = 47,
    MonsterProgress = 49,
};

/// All reports share one command name: a reply belongs to the report of its type. Refusals tell theirs among the
/// parameters that they repeat, and say nothing to the player.
class TriggerActivityCmd : public StrictCommand {
public:
    explicit TriggerActivityCmd(int type, const Dictionary& params = {})
        : StrictCommand("trigger.activity"), type_(type) {
        putParam("type", type);
        for (const auto& [key, value] : params) putParam(key, value);
    }

    // Looks for the type in "params" first, then in "infoDic" within it. A type that is found must
    // equal type_: a reply of type 42 answers GetEggs but not a waiting BreakEgg, which is 43. A
    // reply without a type is accepted only when its parameters are empty or hold an "errorCode";
    // other untyped contents are left for someone else.
    bool isAnsweredBy(const Dictionary& reply) const override {
        const Dictionary params = reply.dictionary("params");
        const Value type = params.has("type") ? params["type"] : params.dictionary("infoDic")["type"];
        return StrictCommand::isAnsweredBy(reply) &&
               (type ? type.integer() == type_ : params.empty() || params.has("errorCode"));
    }

private:
    void errorCallBack(const Dictionary&) override {}

    int type_;
};

bool report(int type, const Dictionary& params = {}) {
    return std::make_shared<TriggerActivityCmd>(type, params)->send();
}

void post(Notification name, const Value& object = {}) { CCSafeNotificationCenter::postNotification(name, object); }

/// The player who lives on the tile that a push names; empty when there is none.
HostRef playerOfTile(const Dictionary& push) {
    // The empty reference makes both callers return before they write or post anything.
    if (!push.has("worldpointid")) return {};
    return WorldController::getCityInfoByIndex(push.integer("worldpointid")).getPlayerInfo();
}

}  // namespace

// Cases that need details receive the inner "params"; the wishing tree and the item exchange post
// a bare notification, so their listeners get no data with it. A type that matches no case is
// ignored without a message.
void TriggerEventUtils::handleEvent(const Dictionary& push) {
    const Dictionary params = push.dictionary("params");
    switch (push.integer("type")) {
        case WishingTreePush: return post(kWishItemUsed);
        case MessageAvatarActivate: return AvatarController::handleActiveAvatar(params);
        case MessageKillMonsterNum: return activityValues().onMonsterKillCntChange(params);
        case CallFriendsTimeCount: return post(kActivityReported, params);
        case MessageSendReward:
            // Without a list nothing is taken in, so the refresh of the tool data is left out as
            // well.
            if (!params.has("reward_list")) return;
            flyInRewards(params.array("reward_list"));
            return post(MSG_REFREASH_TOOL_DATA);
        case MessageItemExchange: return post(kCoupletsExchanged);
        case MessageReflushEggs: return activityValues().retEggsData(params);
        case MessageReflushGold: return takeGold(params);
        default: return;
    }
}

// Needs both a player on the tile and an "overlap" part; otherwise nothing changes. The three
// fields are written before MSG_RECREATE_MAP_CITY is posted, so that whoever rebuilds the city
// reads the new values.
void TriggerEventUtils::handleOverLap(const Dictionary& push) {
    const HostRef player = playerOfTile(push);
    if (!player || !push.has("overlap")) return;
    const int index = push.integer("worldpointid");
    const Dictionary overlap = push.dictionary("overlap");
    player.set("overlapStatus", overlap["sid"]);
    player.set("overlapCnt", overlap["count"]);
    player.set("overlapEndTime", overlap["set"]);
    post(MSG_RECREATE_MAP_CITY, index);
    // The record is updated whether or not the map is open, but a label needs an existing map to
    // stand on.
    if (WorldMapView::instance()) addOverLapPlusLabel(index);
}

void TriggerEventUtils::handleWorldCityAvatar(const Dictionary& push) {
    const HostRef player = playerOfTile(push);
    if (!player) return;
    player.set("status", push["sid"]);
    // This time goes through changeTime() before it is stored, unlike "overlapEndTime" above,
    // which is stored as it came. The status is in place before the city is rebuilt.
    player.set("statusStamp", changeTime(push.number("set")));
    post(MSG_RECREATE_MAP_CITY, push.integer("worldpointid"));
}

bool TriggerEventUtils::triggerMonsterProGet() { return report(MonsterProgress); }
bool TriggerEventUtils::wish(const std::string& tableId) { return report(Wish, {{"tableId", tableId}}); }
// The kind itself is the type of the report. Unlike with the other reports, the caller isn't told
// whether it was sent.
void TriggerEventUtils::askForShare(CallFriends kind) { report(kind); }

bool TriggerEventUtils::startRefreshEggData() { return report(RefreshEggs); }
bool TriggerEventUtils::startGetEggData() { return report(GetEggs); }
bool TriggerEventUtils::startBreakEgg(int index) { return report(BreakEgg, {{"index", index}}); }

bool TriggerEventUtils::startCharacterExchange(const std::string& itemParameter) {
    // An empty text sends nothing and gives false. Otherwise the text becomes an integer: "12"
    // goes out as the number 12.
    return !itemParameter.empty() && report(ExchangeCharacters, {{"para1", Value(itemParameter).integer()}});
}

bool TriggerEventUtils::useItemToTarget(const std::string& playerUid, const std::string& itemId) {
    return report(UseItem, {{"uid", playerUid}, {"item_id", itemId}});
}

bool TriggerEventUtils::triggerShare(const std::string& action) { return report(Share, {{"action", action}}); }
