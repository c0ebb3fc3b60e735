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
    if (params["queue"].isDictionary()) host::QueueController::addQueueInfo(params.dictionary("queue"));
}

ArmyInfo ownArmy(const std::string& id) { return ArmyInfo(ArmyInfo::armyList()[id]); }

void takeIn(const ArmyInfo& army, const Dictionary& params) {
    army.setFree(params.integer64("free"));
    army.setFinishTime(0);
    post(ARMY_NUM_CHANGE);
    post(MSG_UPDATE_ARMY_DATA);
}

void showCollected(const ArmyInfo& army) {
    CCCommonUtilsForLua::flyHint(army.getBodyIcon(), getLang("103673"), getLang("103674", army.getName()));
}

}  // namespace

std::shared_ptr<TrainSoldierCmd> TrainSoldierCmd::create(const std::string& itemId, std::int64_t num, bool useGold) {
    auto command = std::make_shared<TrainSoldierCmd>();
    command->armyId_ = itemId;
    command->num_ = num;
    command->putParam("id", itemId);
    command->putParam("num", num);
    command->putParam("gold", useGold);
    return command;
}

void TrainSoldierCmd::onReply(const Dictionary& params) {
    parseResult(params);
    Dictionary training = params.copy();
    training.set("train", std::to_string(num_));
    if (const ArmyInfo army = ownArmy(armyId_)) army.setFinishiTime(training);
    addQueue(params);
    Glory6Manager::syncArmyTrain(armyId_, num_);
    post(kTrained);
}

void TrainSoldierCmd::errorCallBack(const Dictionary& params) { flyRefusalUnlessHostDoes(params); }

std::shared_ptr<TrainSoldierImmediatelyCmd> TrainSoldierImmediatelyCmd::create(const std::string& itemId,
                                                                               std::int64_t num, int max) {
    auto command = std::make_shared<TrainSoldierImmediatelyCmd>();
    command->armyId_ = itemId;
    command->putParam("id", itemId);
    command->putParam("num", num);
    command->putParam("max", max);
    command->putParam("complete", true);
    return command;
}

void TrainSoldierImmediatelyCmd::onReply(const Dictionary& params) {
    parseResult(params);
    if (CCCommonUtilsForLua::isTestPlatformAndServer("TrainImmediately")) {
        parseTrainImmediately(params);
    } else {
        addQueue(params);
    }
    for (const Notification name : {kTrainedAtOnce, ARMY_NUM_CHANGE, MSG_UPDATE_ARMY_DATA}) post(name);
}

void TrainSoldierImmediatelyCmd::parseTrainImmediately(const Dictionary& params) const {
    const ArmyInfo army = ownArmy(armyId_);
    if (!army || !params.has("free")) return;
    post(MSG_COLLECT_SOLDIER_ADD_POWER);
    takeIn(army, params);
    if (!CCLoadSprite::getSF(army.getBodyIcon())) CCLoadSprite::loadDynamicResourceByName("glory6");
    showCollected(army);
    post(MSG_QUICK_TROOPS_HARVEST);
}

std::shared_ptr<TrainSoldierCollectCmd> TrainSoldierCollectCmd::create(const std::string& armyId,
                                                                       const std::string& uuid) {
    auto command = std::make_shared<TrainSoldierCollectCmd>();
    command->armyId_ = armyId;
    command->putParam("id", armyId);
    command->putParam("uuid", uuid);
    return command;
}

void TrainSoldierCollectCmd::onReply(const Dictionary& params) {
    constexpr int kFirstArm = 1070, kFirstSheets = 200, kKindsOfArm = 100;
    const ArmyInfo trained = ownArmy(armyId_);
    if (!trained) return;
    takeIn(trained, params);
    const ArmyInfo army = ownArmy(trained.armyId());
    if (!army || army.armyId().empty()) return;
    if (CCLoadSprite::getSF(army.getBodyIcon())) {
        showCollected(army);
    } else {
        const int sheets = Value(army.armyId()).integer() / kKindsOfArm - kFirstArm + kFirstSheets;
        CCLoadSprite::doResourceByCommonIndex(sheets, true);
        showCollected(army);
        CCLoadSprite::doResourceByCommonIndex(sheets, false);
    }
    post(MSG_QUICK_TROOPS_HARVEST);
    GlobalData::playerInfo().set("addPower", 0);
}

void TrainSoldierCollectCmd::errorCallBack(const Dictionary& params) {
    flyRefusalUnlessHostDoes(params);
    const PlayerInfo player = GlobalData::playerInfo();
    player.set("armyPower", player.get<double>("armyPower") - player.get<double>("addPower"));
    player.set("addPower", 0);
}

std::shared_ptr<Glory6CureWeaknessCmd> Glory6CureWeaknessCmd::create(const std::string& armys, CureType cureType) {
    auto command = std::make_shared<Glory6CureWeaknessCmd>();
    command->armys_ = armys;
    command->putParam("armys", armys);
    command->putParam("type", static_cast<int>(cureType));
    return command;
}

void Glory6CureWeaknessCmd::onReply(const Dictionary& params) {
    parseResult(params);
    addQueue(params);
    glory().syncWeakArmyByCure(armys_);
    for (const Notification name : {ARMY_NUM_CHANGE, MSG_TROOPS_CHANGE, kCureBegun}) post(name);
}

std::shared_ptr<Glory6CureCompleteCmd> Glory6CureCompleteCmd::create(const std::string& uuid) {
    auto command = std::make_shared<Glory6CureCompleteCmd>();
    command->putParam("uuid", uuid);
    return command;
}

void Glory6CureCompleteCmd::onReply(const Dictionary& params) { glory().weakCureComplete(params); }
