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
#include "host/GameController.h"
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
void keepInSight() {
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
}

/// For the host, which may want to know where the player came from.
void keepFormerAddress() {
    KeyValueStore::set("original_account_ip", KeyValueStore::text("account_ip"));
    KeyValueStore::set("original_account_zone", KeyValueStore::text("account_zone"));
    KeyValueStore::set("original_account_port", KeyValueStore::integer("account_port"));
    KeyValueStore::set("original_account_game_uid", KeyValueStore::text("game_uid"));
    KeyValueStore::set("original_account_uuid", KeyValueStore::text("account_uuid"));
}

}  // namespace

bool DragonWorldCupManager::isDragonGlobalServer() { return GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL; }

void DragonWorldCupManager::enterDragonBattle(const std::string& allianceId, bool isOb) const {
    // The caller may have shown the waiting sign already: each refusal takes it away.
    if (!isDragonGlobalServer() && !isOb && !worldCupInfo.canEnterBattle) {
        CCCommonUtilsForLua::flyHint(getLang("5200224"));
        return GameController::removeWaitInterface();
    }
    for (const char* pack : {"dragon_map", "dragonGlobal"}) {
        if (DynamicResourceController2::checkDynamicResource(pack)) continue;
        CCCommonUtilsForLua::flyHint("", "", getLang("140218"), 3, 0, true);
        return GameController::removeWaitInterface();
    }
    sendEnterDragonCommand(allianceId, isOb);
}

void DragonWorldCupManager::sendEnterDragonCommand(const std::string& allianceId, bool isOb) {
    std::make_shared<DragonWorldCupEnterCmd>(allianceId, isOb)->send({.covers = true});
}

void DragonWorldCupManager::leaveBattle(Node* button) {
    std::make_shared<DragonWorldCupLeaveCmd>()->send({.sign = button});
}

void DragonWorldCupManager::enterDragonBattleWorld(const Dictionary& reply) {
    const LoginKeys battlefield = addressIn(reply);
    if (!battlefield.isWhole()) return;
    keepInSight();
    keepFormerAddress();
    storeLoginKeys(battlefield);
    GameRestart::ResetGame();
}

void DragonWorldCupManager::leaveDragonBattle(const Dictionary& reply) {
    const LoginKeys home = addressIn(reply);
    if (!home.isWhole()) return;
    keepInSight();
    storeLoginKeys(home);
    GameRestart::ResetGame();
}
