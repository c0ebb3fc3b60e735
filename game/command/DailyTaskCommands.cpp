/*
 * Loads the day's tasks and claims the rewards of tasks and boxes. Answers are written to the
 * shared DailyTaskController, awards pass through one helper, and a notification follows once the
 * state is set. Boxes are tracked with one number, m_boxOpenIndex, and a flag for the day's box.
 */
#include "game/command/DailyTaskCommands.h"

#include <algorithm>

#include "game/controller/DailyTaskController.h"
#include "game/controller/DailyTaskNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

namespace {

/// The server tells with one number up to which points boxes are claimed, or with this one that the day's box is, too.
constexpr int kDayBoxClaimed = 1;
constexpr char kBoxState[] = "newDailyTaskBoxRewardState";

// The flag decides only about the animation: an award is taken in either way.
void receive(const Dictionary& params, bool fliesIn) {
    if (!params.has("award")) return;
    const Array award = params.array("award");
    if (fliesIn && !award.empty()) PortActController::flyReward(award, true);
    RewardController::retReward(award);
}

}  // namespace

void DailyTaskCommand::errorCallBack(const Dictionary& params) {
    flyRefusalUnlessHostDoes(params);
    CCSafeNotificationCenter::postNotification(MSG_RecommendClick, 0);
}

void OpenDailyTaskCommand::onReply(const Dictionary& params) {
    DailyTaskController& controller = dailyTasks();
    controller.allianceTaskNum = params.integer("allianceTaskNum");
    controller.m_boxOpenIndex = params.integer(kBoxState);
    // Without a list the counter and the box state are still updated, but the tasks stay and
    // nobody is notified.
    if (!params.has("dailyTaskList")) return;
    controller.initDailyTask(params.array("dailyTaskList"));
    controller.boxId = params.text("newDailyTaskBoxRewardId");
    controller.isDayBoxClaimed = params.integer(kBoxState) == kDayBoxClaimed;
    CCSafeNotificationCenter::postNotification(MSG_OPEN_DAILY_TASK);
}

DailyTaskRewardCommand::DailyTaskRewardCommand(std::string taskId, bool fliesIn)
    : DailyTaskCommand("daily.task.reward"), taskId_(std::move(taskId)), fliesIn_(fliesIn) {
    // The server gets the id as a number, while taskId_ keeps the text for updateTask.
    putParam("id", Value(taskId_).integer());
    putParam("type", 0);
}

void DailyTaskRewardCommand::onReply(const Dictionary& params) {
    receive(params, fliesIn_);
    if (params.has("award")) dailyTasks().updateTask(taskId_);
    ++dailyTasks().allianceTaskNum;
    CCSafeNotificationCenter::postNotification(MSG_GET_REWARD_BACK);
}

void DailyTaskBoxRewardCommand::onReply(const Dictionary& params) {
    DailyTaskController& controller = dailyTasks();
    receive(params, pointBox_ > 0);
    const int before = controller.m_boxOpenIndex;
    // An answer without the state leaves the index as it was.
    controller.m_boxOpenIndex = params.integer(kBoxState, before);
    // Asked for the day's box, the server may have handed out one that comes before it.
    const bool isPointBox = pointBox_ > 0 || controller.m_boxOpenIndex > std::max(before, kDayBoxClaimed);
    // With pointBox_ 0 and an index of 20 before, an answer of 40 exceeds 20 and means a point
    // box, so the day's box stays unclaimed. An answer of 1 does not exceed 20, so the day's box
    // is marked if an award came. From 0, the answer 1 is compared with kDayBoxClaimed and is no
    // rise, either.
    if (!isPointBox && params.has("award")) controller.isDayBoxClaimed = true;
    CCSafeNotificationCenter::postNotification(MSG_GET_BOX_REWARD_BACK,
                                               pointBox_ > 0 ? Value(std::to_string(pointBox_)) : Value());
}
