// The way to a battle server and back, what is asked before it, and what the host asks about it.
#include <memory>
#include <optional>

#include "CommonLib/AskToPay.h"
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

// The reply decides what happens next. A needWait of "1" or "true" only shows a message and the
// player stays; with other text the whole reply goes to crossServerHandler(), which gets the same
// kind of reply when leaving.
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

/// Offers to end the cure that is over first. It costs the whole time of that cure, not what is left.
void hurryCure() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_HOSPITAL);
    const QueueInfo queue = QueueController::allQueuesInfo(qid);
    if (!queue) return;
    // The price rests on the whole length of the cure, from start to finish, and on the moment the
    // question was asked. Both are copied into finish, so the price falls while the question stays
    // open: a cure of 600 seconds that is confirmed after 10 costs the gold for 590, however long
    // it had been running before.
    const double duration = queue.finishTime() - queue.startTime(), asked = getWorldTime();
    // The question counts its time down, and the price with it.
    const auto finish = [=] {
        CrossThroneManager::onCostGoldBack(qid,
                                           CCCommonUtilsForLua::getGoldByTime(duration - (getWorldTime() - asked)));
    };
    // Where no popup may be pushed, the cure is finished at once and without a question. Hardly
    // any time has passed since asked then, so the price is that of the full duration.
    if (!PopupViewController::getCanPopPushView()) return finish();
    QueueController::askToFinish(qid, getLang("140147"), finish, {.seconds = duration});
}

}  // namespace

// Sends the player to the battle server unless soldiers have to be healed first. The two dragon
// battle servers skip that check.
void CrossThroneManager::enterCrossThrone(int battleType, Node* button) {
    const ServerType server = GlobalData::serverType();
    const bool takesWounded = server == SERVER_DRAGON_BATTLE || server == SERVER_DRAGON_BATTLE_GLOBAL;
    // A cure still in the hospital queue holds the player back as well, even when getTotalDead()
    // is down to 0.
    if (!takesWounded &&
        (ArmyController::getTotalDead() > 0 || QueueController::getQueueNumByType(TYPE_HOSPITAL) > 0)) {
        // Agreeing only starts the healing. The way to the battle server isn't resumed afterwards,
        // so the player has to ask for it again.
        YesNoDialog::show(getLang("E100293"), [] { healSoldier(); }).setYesButtonTitle("138113");
        return;
    }
    std::make_shared<CrossThroneEnterCmd>(battleType)->send({.sign = button});
}

// Without a hospital nothing happens. With no cure in the queue the hospital's own popup opens;
// otherwise hurryCure() offers to end the one that runs.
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

// The order matters: beginToCut() is reached only with enough gold, and finishCure() only when
// beginToCut() agrees. Too little gold therefore leaves the queue untouched.
void CrossThroneManager::onCostGoldBack(int qid, int costGold) {
    if (hasGold(costGold) && QueueController::beginToCut(qid)) QueueController::finishCure(qid, costGold);
}

void CrossThroneManager::exitCrossThrone() {
    // A watcher goes back without the exit command; crossThroneHomeBack() resets what
    // obCrossThroneBattle() has set.
    if (isWatching()) return crossThroneHomeBack();
    std::make_shared<CrossThroneExitCmd>()->send({.covers = true});
}

void CrossThroneManager::askToGoHome() {
    YesNoDialog::show(getLang("138388"), [] { exitCrossThrone(); });
}

void CrossThroneManager::obCrossThroneBattle(std::optional<int> battleServerId) const {
    if (!battleServerId || despot_world_row <= 0) return;
    // Tiles are numbered from 1, row after row. With 201 tiles in a row the centre is 100, and 100
    // + 100 * 201 + 1 = 20201 is the middle one of 40401 tiles.
    const int centre = (despot_world_row - 1) / 2;
    GlobalData::setCrossThroneObTag(true);
    SceneController::gotoWorldTile(centre + centre * despot_world_row + 1, MapType::DESPOT_MAP);
    GlobalData::playerInfo().set("currentServerId", *battleServerId);
}

// Server id and watching tag are put back before the move, so the jump is made with the player's
// own server as the current one.
void CrossThroneManager::crossThroneHomeBack() {
    GlobalData::playerInfo().set("currentServerId", GlobalData::playerInfo().selfServerId());
    GlobalData::setCrossThroneObTag(false);
    // The host may still count by the despots' map, whose rows are shorter.
    const HostRef self = WorldController::selfPoint();
    SceneController::gotoWorldTile(self.get<int>("x") + self.get<int>("y") * kWorldTiles + 1, MapType::NORMAL_MAP);
}

// True only for a move into the battle zone from outside it, on a despot server. Map sizes that
// are still 0 give false.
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
    // Only a true answer is written. A false one, "homeback" and an unknown operation add no
    // "ret", so its absence has to be read as no.
    if (answer) question.set("ret", "true");
}
