#include "game/crossThrone/CrossThroneManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameSettings.h"
#include "host/PlayerInfo.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldMapView.h"

void CrossThroneManager::initConfig(const Dictionary& login) {
    if (servers_.empty()) servers_ = getGroupByKey("overlord");
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("overlord_open_type")) enableDespot = splitString(config.text("overlord_open_type"), ";");
    if (!config.has("overlord_random")) return;
    despot_world_row = config.dictionary("overlord_random").integer("k1");
    despot_battle_row = config.dictionary("overlord_random").integer("k2");
    GlobalData::worldConfig().set("despot_world_row", despot_world_row);
}

void CrossThroneManager::requestBattleRankData() {
    request("crossthrone.rank", {},
            [](const Dictionary& reply) { openDialog("CrossThroneRankView", {reply.array("rank")}); });
}

void CrossThroneManager::operation(Dictionary question) {
    const std::string asked = question.text("operation");
    bool answer = false;
    if (asked == "homeback") {
        homeBack();
    } else if (asked == "inDespotServer") {
        answer = isDespotServer();
    } else if (asked == "inEmpireServer") {
        answer = isEmpireServer();
    } else if (asked == "checkTeleport") {
        answer = checkTeleport(question.integer("targetX"), question.integer("targetY"));
    }
    if (answer) question.set("ret", "true");
}

/// From watching a battle back to the player's own city.
void CrossThroneManager::homeBack() {
    GlobalData::playerInfo().set("currentServerId", GlobalData::playerInfo().selfServerId());
    GlobalData::setCrossThroneObTag(false);
    SceneController::gotoWorldTile(WorldController::selfIndex());
}

bool CrossThroneManager::isDespotServer() const {
    // A player who watches a battle stands on its server while he plays on his own.
    return GlobalData::serverType() == SERVER_DESPOT || !serverHere().empty();
}

Dictionary CrossThroneManager::serverHere() const {
    const std::string here = std::to_string(GlobalData::playerInfo().currentServerId());
    const auto* found = std::find_if(servers_.begin(), servers_.end(), [&](const auto& server) {
        return server.second.dictionary().text("server_id", "1") == here;
    });
    return found == servers_.end() ? Dictionary() : found->second.dictionary();
}

std::string CrossThroneManager::getDespotCastleNameByServerId() const {
    const std::string name = serverHere().text("name");
    return name.empty() ? name : getLang(name);
}

bool CrossThroneManager::isEmpireServer() {
    return GlobalData::serverType() == SERVER_EMPIRE;
}

int CrossThroneManager::useCrossThroneProtect() const {
    constexpr int kDespotShield = 49;
    constexpr int kEmpireShield = 50;
    if (isDespotServer() && isFunOpenByKey("overlord_guard")) return kDespotShield;
    return isEmpireServer() && isFunOpenByKey("monarch_guard") ? kEmpireShield : 0;
}

bool CrossThroneManager::isInBattleZone(int x, int y) const {
    const std::int64_t first = (std::int64_t{despot_world_row} - despot_battle_row) / 2;
    const std::int64_t end = first + despot_battle_row;
    return x >= first && x < end && y >= first && y < end;
}

bool CrossThroneManager::isInDespotBattleZone() const {
    if (despot_world_row <= 0 || despot_battle_row <= 0) return false;
    const HostRef self = WorldController::selfPoint();
    return isInBattleZone(self.get<int>("x"), self.get<int>("y"));
}

void CrossThroneManager::requestDefenseData() {
    request("crossthrone.defense", {},
            [](const Dictionary& reply) { CCSafeNotificationCenter::postNotification(kDespotDefense, reply); });
}

bool CrossThroneManager::checkTeleport(int targetX, int targetY) const {
    if (!isDespotServer() || despot_world_row <= 0 || despot_battle_row <= 0) return false;
    const HostRef self = WorldController::selfPoint();
    return !isInBattleZone(self.get<int>("x"), self.get<int>("y")) && isInBattleZone(targetX, targetY);
}
