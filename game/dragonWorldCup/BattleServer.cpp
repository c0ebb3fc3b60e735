// The way to the server where the tournament's battles are fought, and home again: the address that the host logs in
// with is exchanged, and the game starts anew.
#include <string>

#include "CommonLib/Lang.h"
#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/utility/LoginKeys.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/DynamicResourceController2.h"
#include "host/GameRestart.h"
#include "host/KeyValueStore.h"
#include "host/ServerInfo.h"

namespace {

LoginKeys addressIn(const Dictionary& reply) {
    constexpr int kUsualPort = 8088;
    const Dictionary server = reply.dictionary("serverInfo");
    return {.uid = reply.text("uid"),
            .ip = server.text("ip"),
            .port = server.integer("port", kUsualPort),
            .zone = server.text("zone")};
}

/// The scene as it is now stays in sight until the game is back.
void restart() {
    CCSafeNotificationCenter::postNotification(MSG_REMOVE_ALL_HINT);
    GameRestart::clearShowBG();
    GameRestart::removeCover();
    Canvas canvas(Director::getInstance().getWinSize());
    Director::getInstance().render(canvas);
    const Size window = Director::getInstance().getWinSize();
    const auto texture = renderPicture(canvas);
    const Rect whole{0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)};
    const NodePtr picture =
        Sprite::create(std::make_shared<const SpriteFrame>(SpriteFrame{"restart", texture, whole, window}));
    picture->setPosition(window.width / 2, window.height / 2);
    GameRestart::setShowBG(picture);
    GameRestart::ResetGame();
}

/// The player's own address. Whoever comes home from the battles finds it again by what is kept.
struct HomeAddress {
    std::string ip = KeyValueStore::text("account_ip"), zone = KeyValueStore::text("account_zone");
    int port = KeyValueStore::integer("account_port");
    std::string uid = KeyValueStore::text("game_uid"), uuid = KeyValueStore::text("account_uuid");

    void keep() const {
        KeyValueStore::set("original_account_ip", ip);
        KeyValueStore::set("original_account_zone", zone);
        KeyValueStore::set("original_account_port", port);
        KeyValueStore::set("original_account_game_uid", uid);
        KeyValueStore::set("original_account_uuid", uuid);
    }
};

}  // namespace

bool DragonWorldCupManager::isDragonGlobalServer() { return GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL; }

void DragonWorldCupManager::enterDragonBattle(const std::string& allianceId, bool isOb) const {
    if (!isDragonGlobalServer() && !isOb && !worldCupInfo.canEnterBattle)
        return CCCommonUtilsForLua::flyHint(getLang("5200224"));
    for (const char* pack : {"dragon_map", "dragonGlobal"}) {
        if (!DynamicResourceController2::checkDynamicResource(pack))
            return CCCommonUtilsForLua::flyHint("", "", getLang("140218"), 3, 0, true);
    }
    std::make_shared<DragonWorldCupEnterCmd>(allianceId, isOb)->sendCovered();
}

void DragonWorldCupManager::leaveBattle() { std::make_shared<DragonWorldCupLeaveCmd>()->sendCovered(); }

void DragonWorldCupManager::enterDragonBattleWorld(const Dictionary& reply) {
    const HomeAddress home;
    if (!storeLoginKeys(addressIn(reply))) return CCCommonUtilsForLua::flyHint(getLang("worldcup_no_server"));
    // From one battle to another, home stays where it was.
    if (!isDragonGlobalServer()) home.keep();
    restart();
}

void DragonWorldCupManager::leaveDragonBattle(const Dictionary& reply) {
    if (!storeLoginKeys(addressIn(reply))) return CCCommonUtilsForLua::flyHint(getLang("worldcup_no_server"));
    restart();
}
