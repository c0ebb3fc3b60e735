/*
 * Carries the server's replies on training and curing into gold, resources, queues and army
 * records, and then posts what has changed. Replies don't have to repeat what was asked: ids and
 * counts are read back from the request through getData(). Collected soldiers go through takeIn(),
 * which updates the record, and then showCollected(), which needs the army's icon to be loaded.
 */
#include "game/command/NewArmyCommands.h"

#include "CommonLib/Lang.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/utility/TakeIn.h"
#include "host/ArmyInfo.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/QueueController.h"
#include "host/ResourceInfo.h"

namespace {

void post(Notification name) { CCSafeNotificationCenter::postNotification(name); }

/// What the player has left after he paid.
void parseResult(const Dictionary& params) {
    showGold(params);
    GlobalData::resourceInfo().setResourceData(params);
}

void addQueue(const Dictionary& params) {
    // A reply may come without a queue, and then the queues stay as they are.
    if (params["queue"].isDictionary()) host::QueueController::addQueueInfo(params.dictionary("queue"));
}

// The list may not hold the id, so callers test the result before they use it.
ArmyInfo ownArmy(const std::string& id) { return ArmyInfo(ArmyInfo::armyList()[id]); }

void takeIn(const ArmyInfo& army, const Dictionary& params) {
    // "free" is the new total and replaces the old one; it isn't added. Both fields are written
    // before the posts, so that listeners read the new numbers.
    army.setFree(params.integer64("free"));
    army.setFinishTime(0);
    post(ARMY_NUM_CHANGE);
    post(MSG_UPDATE_ARMY_DATA);
}

void showCollected(const ArmyInfo& army) {
    CCCommonUtilsForLua::flyHint(army.getBodyIcon(), getLang("103673"), getLang("103674", army.getName()));
}

}  // namespace

TrainSoldierCmd::TrainSoldierCmd(const std::string& itemId, std::int64_t num, bool useGold)
    : FlyTextCommand("army.add") {
    putParam("id", itemId);
    putParam("num", num);
    putParam("gold", useGold);
}

void TrainSoldierCmd::onReply(const Dictionary& params) {
    parseResult(params);
    // The count that was asked for is added to a copy, so the reply that addQueue() reads below
    // stays as it came.
    Dictionary training = params.copy();
    training.set("train", getData().text("num"));
    if (const ArmyInfo army = ownArmy(getData().text("id"))) army.setFinishiTime(training);
    addQueue(params);
    Glory6Manager::syncArmyTrain(getData().text("id"), getData().integer64("num"));
    post(kTrained);
}

void TrainSoldierCmd::errorCallBack(const Dictionary& params) { flyRefusalUnlessHostDoes(params); }

TrainSoldierImmediatelyCmd::TrainSoldierImmediatelyCmd(const std::string& itemId, std::int64_t num, int max)
    : FlyTextCommand("army.cd") {
    putParam("id", itemId);
    putParam("num", num);
    putParam("max", max);
    putParam("complete", true);
}

void TrainSoldierImmediatelyCmd::onReply(const Dictionary& params) {
    parseResult(params);
    // On this branch the soldiers go straight into the army; on the other the reply's queue is
    // taken over instead.
    if (CCCommonUtilsForLua::isTestPlatformAndServer("TrainImmediately")) {
        parseTrainImmediately(params);
    } else {
        addQueue(params);
    }
    for (const Notification name : {kTrainedAtOnce, ARMY_NUM_CHANGE, MSG_UPDATE_ARMY_DATA}) post(name);
}

void TrainSoldierImmediatelyCmd::parseTrainImmediately(const Dictionary& params) const {
    const ArmyInfo army = ownArmy(getData().text("id"));
    // Leaves without a hint when the army isn't in the list or the reply has no count. The caller
    // posts its three notifications all the same.
    if (!army || !params.has("free")) return;
    post(MSG_COLLECT_SOLDIER_ADD_POWER);
    takeIn(army, params);
    // The hint shows the body icon, so its sheet has to be there before showCollected().
    if (!CCLoadSprite::getSF(army.getBodyIcon())) CCLoadSprite::loadDynamicResourceByName("glory6");
    showCollected(army);
    post(MSG_QUICK_TROOPS_HARVEST);
}

TrainSoldierCollectCmd::TrainSoldierCollectCmd(const std::string& armyId, const std::string& uuid)
    : FlyTextCommand("army.complete") {
    putParam("id", armyId);
    putParam("uuid", uuid);
}

void TrainSoldierCollectCmd::onReply(const Dictionary& params) {
    constexpr int kFirstArm = 1070, kFirstSheets = 200, kKindsOfArm = 100;
    const ArmyInfo trained = ownArmy(getData().text("id"));
    if (!trained) return;
    takeIn(trained, params);
    // The record is looked up again after takeIn() has posted its changes; without it, or without
    // an id, there is no icon or name to show.
    const ArmyInfo army = ownArmy(trained.armyId());
    if (!army || army.armyId().empty()) return;
    if (CCLoadSprite::getSF(army.getBodyIcon())) {
        showCollected(army);
    } else {
        // The last two digits of the id drop out in the integer division, and the rest picks the
        // sheet: 107203 / 100 = 1072, less 1070 is 2, plus 200 gives sheet 202.
        const int sheets = Value(army.armyId()).integer() / kKindsOfArm - kFirstArm + kFirstSheets;
        CCLoadSprite::doResourceByCommonIndex(sheets, true);
        showCollected(army);
        // The sheets were taken up for this hint alone, so they are given back only after it has
        // been made.
        CCLoadSprite::doResourceByCommonIndex(sheets, false);
    }
    post(MSG_QUICK_TROOPS_HARVEST);
    // The power added ahead is now confirmed. Were it left here, a later refusal would subtract it
    // in errorCallBack().
    GlobalData::playerInfo().set("addPower", 0);
}

void TrainSoldierCollectCmd::errorCallBack(const Dictionary& params) {
    flyRefusalUnlessHostDoes(params);
    const PlayerInfo player = GlobalData::playerInfo();
    // With armyPower 5000 and addPower 300 this gives 4700. Setting addPower to 0 afterwards keeps
    // a second refusal from subtracting the same 300 again.
    player.set("armyPower", player.get<double>("armyPower") - player.get<double>("addPower"));
    player.set("addPower", 0);
}

Glory6CureWeaknessCmd::Glory6CureWeaknessCmd(const std::string& armys, CureType cureType)
    : FlyTextCommand("weakness.heal") {
    putParam("armys", armys);
    putParam("type", static_cast<int>(cureType));
}

void Glory6CureWeaknessCmd::onReply(const Dictionary& params) {
    parseResult(params);
    addQueue(params);
    // Uses the "id;count" pairs that were sent, and runs before the posts so that listeners find
    // the weakened soldiers up to date.
    glory().syncWeakArmyByCure(getData().text("armys"));
    for (const Notification name : {ARMY_NUM_CHANGE, MSG_TROOPS_CHANGE, kCureBegun}) post(name);
}

void Glory6CureCompleteCmd::onReply(const Dictionary& params) { glory().weakCureComplete(params); }
