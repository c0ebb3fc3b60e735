// The way to a battle server and back, what is asked before it, and what the host asks about it.
#include <memory>
#include <optional>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/controller/QueueController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/TileDiamond.h"
#include "host/ArmyController.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

namespace {

class CrossThroneEnterCmd : public LuaCommandBase {
public:
    explicit CrossThroneEnterCmd(int battleType) : LuaCommandBase("crossthrone.enter") {
        putParam("battleType", battleType);
    }

private:
    void onReply(const Dictionary& params) override {
        const std::string needWait = params.text("needWait");
        if (needWait == "1" || needWait == "true") YesNoDialog::show(getLang("138324"));
        else GameController::crossServerHandler(params);
    }
};

class CrossThroneExitCmd : public LuaCommandBase {
public:
    CrossThroneExitCmd() : LuaCommandBase("crossthrone.exit") {}

private:
    void onReply(const Dictionary& params) override { GameController::crossServerHandler(params, false); }
};

/// Ends a cure for the price that was shown. What has ended meanwhile costs nothing.
void onCostGoldBack(int qid, double startTime, int costGold) {
    const QueueInfo queue = QueueController::allQueuesInfo(qid);
    if (queue.startTime() != startTime || queue.finishTime() <= getWorldTime()) return;
    if (costGold > 0 && GlobalData::playerInfo().gold() < costGold) YesNoDialog::gotoPayTips();
    else if (QueueController::beginToCut(qid)) QueueController::finishCure(qid, costGold);
}

/// Offers to end the cure that is over first. It costs the whole time of that cure, not what is left.
void hurryCure() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_HOSPITAL);
    const QueueInfo queue = QueueController::allQueuesInfo(qid);
    if (!queue) return;
    const double start = queue.startTime(), duration = queue.finishTime() - start, asked = getWorldTime();
    // The question counts its time down, and the price with it.
    const auto finish = [=] {
        onCostGoldBack(qid, start, CCCommonUtilsForLua::getGoldByTime(duration - (getWorldTime() - asked)));
    };
    if (!PopupViewController::getCanPopPushView()) return finish();
    YesNoDialog::showTime(getLang("140147"), finish, static_cast<int>(duration), getLang("104903"), false);
}

}  // namespace

void CrossThroneManager::enterCrossThrone(int battleType, Node* button) {
    const ServerType server = GlobalData::serverType();
    const bool takesWounded = server == SERVER_DRAGON_BATTLE || server == SERVER_DRAGON_BATTLE_GLOBAL;
    if (!takesWounded &&
        (ArmyController::getTotalDead() > 0 || QueueController::getQueueNumByType(TYPE_HOSPITAL) > 0)) {
        YesNoDialog::show(getLang("E100293"), [] { healSoldier(); }).setYesButtonTitle("138113");
        return;
    }
    std::make_shared<CrossThroneEnterCmd>(battleType)->send({.sign = button, .covers = true});
}

void CrossThroneManager::healSoldier() {
    const int hospital = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HOSPITAL);
    if (hospital <= 0) return;
    if (QueueController::getQueueNumByType(TYPE_HOSPITAL) == 0) {
        PopupViewController::removeAllPopupView();
        LuaController::openPopViewInLua(
            {{"buildInfo", FunBuildController::getFunbuildForLua(hospital)}, {"name", "BuildingHospitalPopUpView"}});
        return;
    }
    hurryCure();
}

void CrossThroneManager::exitCrossThrone() {
    if (isWatching()) return crossThroneHomeBack();
    std::make_shared<CrossThroneExitCmd>()->send({.covers = true});
}

void CrossThroneManager::askToGoHome() {
    YesNoDialog::show(getLang("138388"), [] { exitCrossThrone(); });
}

void CrossThroneManager::obCrossThroneBattle(std::optional<int> battleServerId) const {
    if (!battleServerId || despot_world_row <= 0) return;
    const int centre = (despot_world_row - 1) / 2;
    GlobalData::setCrossThroneObTag(true);
    SceneController::gotoWorldTile(centre + centre * despot_world_row + 1, MapType::DESPOT_MAP);
    GlobalData::playerInfo().set("currentServerId", *battleServerId);
    PopupViewController::forceClearAll(true);
}

void CrossThroneManager::crossThroneHomeBack() {
    GlobalData::playerInfo().set("currentServerId", GlobalData::playerInfo().selfServerId());
    GlobalData::setCrossThroneObTag(false);
    // The host may still count by the despots' map, whose rows are shorter.
    const HostRef self = WorldController::selfPoint();
    SceneController::gotoWorldTile(self.get<int>("x") + self.get<int>("y") * kWorldTiles + 1, MapType::NORMAL_MAP);
    PopupViewController::forceClearAll(true);
}

bool CrossThroneManager::checkTeleport(int targetX, int targetY) const {
    if (!isDespotServer() || despot_world_row <= 0 || despot_battle_row <= 0) return false;
    return !isInDespotBattleZone() && isInBattleZone(targetX, targetY);
}

void CrossThroneManager::operation(Dictionary question) const {
    const std::string asked = question.text("operation");
    bool answer = false;
    if (asked == "homeback") {
        crossThroneHomeBack();
    } else if (asked == "inDespotServer") {
        answer = isDespotServer();
    } else if (asked == "inEmpireServer") {
        answer = isEmpireServer();
    } else if (asked == "checkTeleport") {
        answer = checkTeleport(question.integer("targetX"), question.integer("targetY"));
    }
    if (answer) question.set("ret", "true");
}
