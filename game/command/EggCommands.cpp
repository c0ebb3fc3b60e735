/*
 * Carries the golden eggs' answers into the egg controller and the player's gold and rewards, then
 * posts a notification for whoever shows them. Replies that lack data or bear the name of a sister
 * request are dealt with in handleReceive, around the base's own handling.
 */
#include "game/command/EggCommands.h"

#include <utility>

#include "game/controller/EggController.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PortActController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

namespace {

void takeGoldAndScore(const Dictionary& params) {
    takeGold(params);
    // A reply without allscore must leave the score as it is.
    if (params.has("allscore")) eggs().setNowScore(params.number("allscore"));
}

void takeRewards(const Dictionary& params) {
    if (const Array rewards = params.array("reward"); !rewards.empty()) RewardController::retReward(rewards);
}

}  // namespace

void EggBoardCmd::errorCallBack(const Dictionary& params) {
    flyRefusal(params);
    LuaCommandBase::errorCallBack(params);
}

void EggGetListCmd::onReply(const Dictionary& params) {
    eggs().praseData(params);
    takeGold(params);
    CCSafeNotificationCenter::postNotification(kEggBoard);
}

EggSmashingCmd::EggSmashingCmd(int position) : EggBoardCmd("goldeggs.smashing") { putParam("pos", position); }

bool EggSmashingCmd::handleReceive(const Dictionary& reply) {
    const bool isAnswered = EggBoardCmd::handleReceive(reply);
    // Comes after the base's handling, and only for a reply to this request: another one must not
    // end the smash.
    if (isAnswered) eggs().smashAnswered();
    return isAnswered;
}

void EggSmashingCmd::onReply(const Dictionary& params) {
    // A reply without the count sets the free-time record instead.
    if (params.has("freetimes")) eggs().setFreeTime(params.integer("freetimes"));
    else eggs().setFreeTimeRecord(true);
    takeGoldAndScore(params);
    takeRewards(params);
    eggs().setEggOpenInList(getData().integer("pos"));
    CCSafeNotificationCenter::postNotification(kEggSmashed, params);
}

void EggSmashingAllCmd::onReply(const Dictionary& params) {
    takeGoldAndScore(params);
    takeRewards(params);
    if (params.has("flushlist")) eggs().setEggList(params.array("flushlist"));
    CCSafeNotificationCenter::postNotification(kAllEggsSmashed, params);
}

EggBoxRewardCmd::EggBoxRewardCmd(int box, std::string rewardId)
    : LuaCommandBase("goldeggs.scorereward"), rewardId_(std::move(rewardId)) {
    putParam("pos", box);
}

bool EggBoxRewardCmd::handleReceive(const Dictionary& reply) {
    // A consent without params is turned into an empty success here, which works because onReply
    // does not look at its argument.
    if (isAnsweredBy(reply) && !reply["params"].isDictionary()) onReply({});
    return LuaCommandBase::handleReceive(reply);
}

void EggBoxRewardCmd::onReply(const Dictionary&) {
    eggs().setBoxOpen(getData().integer("pos"));
    // The rewards come from the cache under rewardId_, not from the reply. If none are cached, the
    // box still opens, but nothing flies in or is taken in.
    if (const Array rewards = GlobalData::getCachedRewardData(rewardId_); !rewards.empty()) {
        PortActController::flyReward(rewards, true);
        RewardController::retReward(rewards);
    }
    CCSafeNotificationCenter::postNotification(kEggBoxClaimed);
}

void EggBoxRewardCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    // Posted after a refusal as well, so listeners must not take it for a success.
    CCSafeNotificationCenter::postNotification(kEggBoxClaimed);
}

bool EggRankListCmd::handleReceive(const Dictionary& reply) {
    if (!isAnsweredBy(reply)) return false;
    // The reply's own name decides, since the ranking that came may not be the one asked for.
    const Notification told = reply.text("cmd") == "goldeggs.rank" ? kEggRanking : kEggRankingOfAll;
    if (reply["params"].isDictionary()) CCSafeNotificationCenter::postNotification(told, reply["params"]);
    return true;
}
