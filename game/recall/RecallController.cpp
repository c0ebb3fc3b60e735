/*
 * Holds the state of the event: when it ends, how many daily rewards were taken and on which day
 * last, and the tasks. Login data sets the end and asks for the daily rewards. The methods named
 * start send a request; its reply changes the fields first and posts a notification afterwards, so
 * that listeners read the new state from the getters.
 */
#include "game/recall/RecallController.h"

#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "game/controller/ActivityController.h"
#include "game/recall/RecallNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/RecallEvents.h"

RecallTask::RecallTask(const Dictionary& sent)
    : taskid(sent.text("taskid")),
      num(sent.number("num")),
      target_num(sent.number("target_num")),
      isReceived(sent.number("receive") != 0),
      reward(sent.array("reward")) {}

void RecallController::initServerData(const Dictionary& login) {
    // Without an end time endTime_ stays 0 and the event counts as closed.
    if (!login.has("RegRec_endTime")) return;
    endTime_ = secondsOf(login["RegRec_endTime"]);
    // Without this time receiveNums_ keeps its starting value of 7, so isCanRwdToday stays false.
    if (!login.has("RegRec_lastReceiveTime")) return;
    lastRwdTime_ = secondsOf(login["RegRec_lastReceiveTime"]);
    // Only a start value; the reply to startGetData brings the real count.
    receiveNums_ = 0;
    startGetData();
}

bool RecallController::isRecallOpen() const { return endTime_ > getTimeStamp(); }

bool RecallController::isCanRwdToday() const {
    return isRecallOpen() && receiveNums_ < kRewards && !ActivityController::checkIsToday(lastRwdTime_);
}

void RecallController::startGetData() {
    const auto take = [this](const Dictionary& reply) {
        // A reply without a count keeps the present one.
        receiveNums_ = reply.integer("receive_num", receiveNums_);
        if (reply.has("reward")) data_ = reply.array("reward");
        CCSafeNotificationCenter::postNotification(kRecallData);
    };
    strictRequest(this, "region.recall.open.ui", {}, take, ignoreRefusal);
}

Array RecallController::getRwdDataByDay(int day) const {
    // Day 1 is entry 0. With 7 entries, day 0 and day 8 both give an empty array.
    if (!data_ || day < 1 || day > static_cast<int>(data_->size())) return {};
    return (*data_)[day - 1].array();
}

void RecallController::startRwd() {
    if (!isCanRwdToday()) return;
    // An answer after midnight is about the day before.
    const auto take = [this, asked = getTimeStamp()](const Dictionary& reply) { endRwd(asked, reply); };
    strictRequest(this, "region.recall.receive", {}, take, flyRefusal);
    CCCommonUtilsForLua::addEventToFaceBook("recall_reward");
}

// Even a reply without a reward marks the day as used, but the count goes up only when there was
// one.
void RecallController::endRwd(double asked, const Dictionary& reply) {
    if (reply.has("reward")) {
        flyInRewards(reply.array("reward"));
        ++receiveNums_;
        CCCommonUtilsForLua::recallShareWeiBo();
    }
    lastRwdTime_ = asked;
    CCSafeNotificationCenter::postNotification(kRecallReward);
}

void RecallController::startGetTaskData() {
    strictRequest(
        this, "recall.task.ui", {}, [this](const Dictionary& reply) { endGetTaskData(reply); }, ignoreRefusal);
}

void RecallController::endGetTaskData(const Dictionary& reply) {
    isSpecialTask_ = reply.number("opentime") > 0;
    // The tasks are built anew, so pointers from getTaskDataById don't outlive this reply.
    taskData_.clear();
    for (const Dictionary& task : reply.array("targetList").records()) taskData_.emplace_back(task);
    CCSafeNotificationCenter::postNotification(kRecallTasks);
}

void RecallController::startRwdTask(const std::string& id) {
    strictRequest(
        this, "recall.task.receive", {{"id", id}}, [this](const Dictionary& reply) { endRwdTask(reply); },
        ignoreRefusal);
}

void RecallController::endRwdTask(const Dictionary& reply) {
    const auto task = std::find_if(taskData_.begin(), taskData_.end(),
                                   [id = reply.text("id")](const RecallTask& each) { return each.taskid == id; });
    // An id that isn't in the list shows no rewards and posts nothing.
    if (task == taskData_.end()) return;
    task->isReceived = true;
    Array rewards;
    // The reply may hold rewards in two lists; they are joined so that they fly in together.
    for (const char* list : {"reward", "receive_reward"}) {
        for (const Value& reward : reply.array(list)) rewards.add(reward);
    }
    flyInRewards(rewards);
    CCSafeNotificationCenter::postNotification(kRecallTaskReward);
}

const RecallTask* RecallController::getTaskDataById(const std::string& id) const {
    const auto task =
        std::find_if(taskData_.begin(), taskData_.end(), [&](const RecallTask& each) { return each.taskid == id; });
    return task == taskData_.end() ? nullptr : &*task;
}

std::vector<std::string> RecallController::getSortedTaskIds() const {
    std::vector<std::string> ids;
    // Two passes keep the server's order within each group: with A and C claimed, A, B, C, D
    // becomes B, D, A, C.
    for (const bool isReceived : {false, true}) {
        for (const RecallTask& task : taskData_) {
            if (task.isReceived == isReceived) ids.push_back(task.taskid);
        }
    }
    return ids;
}

int RecallController::getReceiveTaskCnt() const {
    return static_cast<int>(
        std::count_if(taskData_.begin(), taskData_.end(), [](const RecallTask& task) { return task.isReceived; }));
}

int RecallController::getTaskNeedFinishCntToGetBuff() { return Value(fieldOf(kActivity, "gear1")).integer(); }
