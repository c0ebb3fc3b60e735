#include "game/command/EggCommands.h"

#include <utility>

#include "CommonLib/Display.h"
#include "game/controller/EggController.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/PortActController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

namespace {

EggController& eggs() { return EggController::getInstance(); }

void takeGoldAndScore(const Dictionary& params) {
    takeGold(params);
    if (params.has("allscore")) eggs().setNowScore(params.number("allscore"));
}

void takeRewards(const Dictionary& params) {
    if (const Array rewards = params.array("reward"); !rewards.empty()) RewardController::retReward(rewards);
}

/// The board shows the rewards when the hammer has fallen; without it they fly in at once.
void tellSmash(const Notification& what, const Dictionary& params) {
    GameController::removeWaitInterface();
    if (eggs().isWatched) return CCSafeNotificationCenter::postNotification(what, params);
    if (const Array rewards = params.array("reward"); !rewards.empty()) PortActController::flyReward(rewards, true);
}

void tellRefusal() {
    GameController::removeWaitInterface();
    CCSafeNotificationCenter::postNotification(kEggsRefused);
}

}  // namespace

void EggGetListCmd::onReply(const Dictionary& params) {
    if (getName() == "goldeggs.flush") eggs().boardAnswered();
    eggs().praseData(params);
    takeGoldAndScore(params);
    GameController::removeWaitInterface();
    CCSafeNotificationCenter::postNotification(kEggBoard);
}

void EggGetListCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    if (getName() == "goldeggs.flush") eggs().boardAnswered();
    tellRefusal();
}

EggSmashingCmd::EggSmashingCmd(int position)
    : LuaCommandBase("goldeggs.smashing"), position_(position), board_(eggs().board()) {
    putParam("pos", position);
}

void EggSmashingCmd::onReply(const Dictionary& params) {
    eggs().takeSmash(position_, board_, params);
    takeGoldAndScore(params);
    takeRewards(params);
    Dictionary told = params.copy();
    told.set("infoDic", getData());
    tellSmash(kEggSmashed, told);
}

void EggSmashingCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    eggs().forgetSmash(position_, board_);
    tellRefusal();
}

void EggSmashingAllCmd::onReply(const Dictionary& params) {
    eggs().boardAnswered();
    takeGoldAndScore(params);
    takeRewards(params);
    if (params.has("flushlist")) eggs().setEggList(params.array("flushlist"));
    tellSmash(kAllEggsSmashed, params);
}

void EggSmashingAllCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    eggs().boardAnswered();
    tellRefusal();
}

EggBoxRewardCmd::EggBoxRewardCmd(int box, std::string rewardId)
    : LuaCommandBase("goldeggs.scorereward"), box_(box), rewardId_(std::move(rewardId)) {
    putParam("pos", box);
}

void EggBoxRewardCmd::onReply(const Dictionary&) {
    eggs().setBoxOpen(box_);
    createTableFlyReward(GlobalData::getCachedRewardData(rewardId_));
    CCSafeNotificationCenter::postNotification(kEggBoxClaimed);
}

void EggRankListCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(getName() == "goldeggs.rank" ? kEggRanking : kEggRankingOfAll, params);
}
