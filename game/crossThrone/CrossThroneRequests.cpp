// What the throne wars ask of the game server. Replies go to the screens as notifications.
#include <memory>
#include <string_view>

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

// Some fields travel under other names than they have in Gift: battleType is sent as "type" and
// kind as "rewardType".
class GiveGiftCmd : public LuaCommandBase {
public:
    explicit GiveGiftCmd(const CrossThroneManager::Gift& gift) : LuaCommandBase("crossthrone.giveReward") {
        putParam("type", gift.battleType);
        putParam("battleServerId", gift.battleServerId);
        putParam("rewardType", gift.kind);
        putParam("serverId", gift.serverId);
        putParam("rewardId", gift.rewardId);
        putParam("name", gift.name);
    }

private:
    void onReply(const Dictionary& reply) override {
        // The new receiver is stored before the notification goes out, because the gift popup
        // rereads throneGifts() when it hears of it. The other way round it would show the old
        // list.
        throneGifts().takeGiven(reply);
        CCCommonUtilsForLua::flyHint(getLang("138454"));
        CCSafeNotificationCenter::postNotification(kThroneGiftGiven, reply);
    }
};

/// The screens that wait hear the answer; a refusal is only told to the player.
void ask(std::string_view command, const Dictionary& params, Notification news) {
    // The reply is handed on as the object of the notification and isn't stored here, so a screen
    // that isn't listening at that moment misses it.
    request(&thrones(), command, params,
            [news](const Dictionary& reply) { CCSafeNotificationCenter::postNotification(news, reply); });
}

}  // namespace

void CrossThroneManager::requestCrossThroneData() {
    request(&getInstance(), "crossthrone.info", {}, [](const Dictionary& reply) {
        // kThroneData carries no object, so its listeners read the manager. It must have taken the
        // reply before they are told.
        getInstance().takeWars(reply);
        CCSafeNotificationCenter::postNotification(kThroneData);
    });
}

void CrossThroneManager::requestBattleRankData() {
    // The rank list isn't kept or announced: the reply itself opens the view, and each request
    // brings a fresh list.
    request(&getInstance(), "crossthrone.rank", {},
            [](const Dictionary& reply) { openDialog("CrossThroneBattleRankView", {reply.array("rank")}); });
}

void CrossThroneManager::requestHororData(int battleType, int serverId) {
    ask("crossthrone.throneInfo", {{"type", battleType}, {"serverId", serverId}}, kThroneHolder);
}

void CrossThroneManager::requestGiftData(int battleType, int serverId, const std::string& holder) {
    request(&getInstance(), "crossthrone.rewardInfo", {{"type", battleType}, {"serverId", serverId}, {"uid", holder}},
            [](const Dictionary& reply) {
                // As with the wars, the store comes first and the news second, since the gift
                // popup redraws from throneGifts() and ignores the reply it is handed.
                throneGifts().takeReceived(reply);
                CCSafeNotificationCenter::postNotification(kThroneGifts, reply);
            });
}

void CrossThroneManager::giveGift2Someone(const Gift& gift, Node* button) {
    // The list of receivers stays as it is until the reply comes; only onReply() adds the new one.
    std::make_shared<GiveGiftCmd>(gift)->send({.sign = button});
}

void CrossThroneManager::requestKingListData(int battleType, int serverId) {
    ask("crossthrone.kingList", {{"type", battleType}, {"serverId", serverId}}, kThroneHistory);
}

void CrossThroneManager::requestDefenseData() { ask("crossthrone.defense", {}, kDespotDefense); }
