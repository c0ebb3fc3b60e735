// The way to a battle server and back, what is asked before it, and what the host asks about it.
#include <algorithm>
#include <memory>
#include <optional>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "engine/Node.h"
#include "game/controller/QueueController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/LeavingHome.h"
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

/// The queue of the hospital that ends first; none at rest.
std::optional<int> cureQueue() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_HOSPITAL);
    const QueueInfo queue = QueueController::allQueuesInfo(qid);
    return queue && queue.finishTime() > getWorldTime() ? std::optional(qid) : std::nullopt;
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
    afterRecall([battleType, button = ref(button)] {
        std::make_shared<CrossThroneEnterCmd>(battleType)->sendWaiting(button.get());
    });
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
    const std::optional<int> qid = cureQueue();
    if (!qid) return;
    QueueController::askToFinish(*qid, getLang("140147"));
}

void CrossThroneManager::exitCrossThrone() {
    if (isWatching()) return crossThroneHomeBack();
    std::make_shared<CrossThroneExitCmd>()->sendWaiting();
}

void CrossThroneManager::obCrossThroneBattle(std::optional<int> battleServerId) const {
    if (!battleServerId || despot_world_row <= 0) return;
    const int centre = (despot_world_row - 1) / 2;
    GlobalData::setCrossThroneObTag(true);
    GlobalData::playerInfo().set("currentServerId", *battleServerId);
    SceneController::gotoWorldTile(centre + centre * despot_world_row + 1, MapType::DESPOT_MAP);
    PopupViewController::forceClearAll(true);
}

void CrossThroneManager::crossThroneHomeBack() {
    GlobalData::playerInfo().set("currentServerId", GlobalData::playerInfo().selfServerId());
    GlobalData::setCrossThroneObTag(false);
    SceneController::gotoWorldTile(WorldController::selfIndex(), MapType::NORMAL_MAP);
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
