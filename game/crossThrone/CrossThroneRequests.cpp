// What the throne wars ask of the game server. Replies go to the screens as notifications.
#include <memory>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/crossThrone/ThroneGifts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

namespace {

/// Posts a notification with the reply, and without one when there is nothing to show: a screen that waits hears both.
class ThroneRequest : public LuaCommandBase {
public:
    using Take = void (*)(const Dictionary& reply);

    ThroneRequest(std::string command, const Dictionary& params, Notification news, Take take)
        : LuaCommandBase(std::move(command)), news_(news), take_(take) {
        for (const auto& [key, value] : params) putParam(key, value);
    }

    bool handleReceive(const Dictionary& reply) override {
        if (!LuaCommandBase::handleReceive(reply)) return false;
        if (!isGranted_) CCSafeNotificationCenter::postNotification(news_);
        return true;
    }

private:
    void onReply(const Dictionary& params) override {
        isGranted_ = true;
        if (take_) take_(params);
        CCSafeNotificationCenter::postNotification(news_, params);
    }

    Notification news_;
    Take take_;
    bool isGranted_ = false;
};

void ask(std::string command, const Dictionary& params, Notification news, ThroneRequest::Take take = nullptr) {
    std::make_shared<ThroneRequest>(std::move(command), params, news, take)->send();
}

}  // namespace

void CrossThroneManager::requestCrossThroneData() {
    request("crossthrone.info", {}, [](const Dictionary& reply) {
        getInstance().takeWars(reply);
        CCSafeNotificationCenter::postNotification(kThroneData);
    });
}

void CrossThroneManager::requestBattleRankData() {
    request("crossthrone.rank", {},
            [](const Dictionary& reply) { openDialog("CrossThroneBattleRankView", {reply.array("rank")}); });
}

void CrossThroneManager::requestHororData(int battleType, int serverId) {
    ask("crossthrone.throneInfo", {{"type", battleType}, {"serverId", serverId}}, kThroneHolder);
}

void CrossThroneManager::requestGiftData(int battleType, int serverId, const std::string& holder) {
    ask("crossthrone.rewardInfo", {{"type", battleType}, {"serverId", serverId}, {"uid", holder}}, kThroneGifts,
        [](const Dictionary& reply) { ThroneGifts::getInstance().takeReceived(reply); });
}

void CrossThroneManager::giveGift2Someone(const Gift& gift) {
    const Dictionary params{{"type", gift.battleType},   {"battleServerId", gift.battleServerId},
                            {"rewardType", gift.kind},   {"serverId", gift.serverId},
                            {"rewardId", gift.rewardId}, {"name", gift.name}};
    request("crossthrone.giveReward", params, [](const Dictionary& reply) {
        ThroneGifts::getInstance().takeGiven(reply);
        CCCommonUtilsForLua::flyHint(getLang("138454"));
        CCSafeNotificationCenter::postNotification(kThroneGiftGiven, reply);
    });
}

void CrossThroneManager::requestKingListData(int battleType, int serverId) {
    ask("crossthrone.kingList", {{"type", battleType}, {"serverId", serverId}}, kThroneHistory);
}

void CrossThroneManager::requestDefenseData() { ask("crossthrone.defense", {}, kDespotDefense); }
