/*
 * Builds a task from its configuration row, then lays the server's changing state over it.
 */
#include "game/Tavern/DailyTaskInfo.h"

#include "game/controller/DailyTaskController.h"

DailyTaskInfo::DailyTaskInfo(const Dictionary& row)
    : id(row.text("id")),
      taskName(row.text("desc-group")),
      description(row.text("desc-type")),
      taskReward(row.text("normal_reward")),
      boxReward(row.text("special_reward")),
      icon(row.text("icon")),
      gotype(row.text("gotarge")),
      go(row.text("go")),
      maxPhase(row.integer("maxNum")) {}

void DailyTaskInfo::parseServerDic(const Dictionary& sent) {
    state = sent.integer("state", state);
    currPhase = sent.integer("num", currPhase);
    type = sent.integer("type", type);
}

std::string DailyTaskInfo::rewardId() const {
    // A recommended task names its reward directly. For the others the level decides at each call,
    // so the result may change between two calls.
    return isRecommended() ? boxReward : DailyTaskController::getRewardBylevel(taskReward);
}
