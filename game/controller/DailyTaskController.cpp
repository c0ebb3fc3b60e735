/*
 * Joins the configured daily tasks with the states that the server sends, and claims their
 * rewards. readConfiguration fills the lists of tasks and boxes, initDailyTask picks out today's
 * tasks from them, and the other methods look tasks up by id. Both lists of tasks share the same
 * objects, so a state changed through one shows in the other.
 */
#include "game/controller/DailyTaskController.h"

#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "game/command/DailyTaskCommands.h"
#include "game/utility/navigation.h"
#include "host/FunBuildController.h"
#include "host/PopupViewController.h"

namespace {

void reportClaim(const std::string& itemId, bool isBox) {
    constexpr int kTaskType = 0;
    sendAdjustStatistic("CompleteTaskReward",
                        Dictionary{{"itemId", itemId}, {"isMain", isBox}, {"taskType", kTaskType}});
}

}  // namespace

// Each list is read again as long as it is empty, so a configuration that was not there at first
// is picked up by a later call.
bool DailyTaskController::readConfiguration() {
    if (dtaskList_.empty()) {
        for (const auto& [id, row] : getGroupByKey("daily_task_client").records()) {
            if (row.has("id")) dtaskList_[id] = std::make_shared<DailyTaskInfo>(row);
        }
    }
    if (boxList_.empty()) {
        for (const auto& [id, row] : getGroupByKey("daily_task_box").records()) boxList_[id] = row.text("reward");
    }
    return !dtaskList_.empty() && !boxList_.empty();
}

void DailyTaskController::initDailyTask(const Array& sent) {
    // Without both tables nothing changes, and the previous tasks stay.
    if (!readConfiguration()) return;
    curTaskList_.clear();
    for (const Dictionary& entry : sent.records()) {
        const auto* known = findIn(dtaskList_, entry.text("id"));
        // A task that the server knows but the configuration does not is left out.
        if (!known) continue;
        (*known)->parseServerDic(entry);
        curTaskList_.push_back(*known);
    }
}

void DailyTaskController::updateTask(const std::string& id) {
    if (const DailyTaskPtr task = getDailyTaskInfo(id)) task->state = DailyTaskInfo::Claimed;
}

DailyTaskPtr DailyTaskController::getDailyTaskInfo(const std::string& id) const {
    const auto found = std::find_if(curTaskList_.begin(), curTaskList_.end(),
                                    [&](const DailyTaskPtr& task) { return task->id == id; });
    return found == curTaskList_.end() ? nullptr : *found;
}

// Also finds tasks that are not among today's, and works before the server has sent its list.
DailyTaskPtr DailyTaskController::getConfiguredTask(const std::string& id) {
    readConfiguration();
    return valueIn(dtaskList_, id);
}

// True while a reward is still unclaimed, whether its task is done or not; false for an empty
// list.
bool DailyTaskController::getNoFinishIconFlag() const {
    return std::any_of(curTaskList_.begin(), curTaskList_.end(),
                       [](const DailyTaskPtr& task) { return task->state != DailyTaskInfo::Claimed; });
}

void DailyTaskController::goActTarget(const std::string& id) const {
    const DailyTaskPtr task = getDailyTaskInfo(id);
    // The popups close even when the task is not in today's list and there is nowhere to jump.
    PopupViewController::removeAllPopupView();
    if (task) jumpToTarget(task->gotype, task->go);
}

void DailyTaskController::getReward(const std::string& taskId, bool fliesIn) {
    std::make_shared<DailyTaskRewardCommand>(taskId, fliesIn)->send();
    reportClaim(taskId, false);
}

// The claim is reported when send accepts the request. Box 0 is reported under boxId, the others
// under an empty id.
void DailyTaskController::getBoxReward(int pointBox) const {
    // Asked for one twice, the server would hand out the next, too.
    if (std::make_shared<DailyTaskBoxRewardCommand>(pointBox)->send({.about = "daily box " + std::to_string(pointBox)}))
        reportClaim(pointBox == 0 ? boxId : std::string(), true);
}

std::string DailyTaskController::getTodayBoxRewardId() const { return valueIn(boxList_, boxId); }

// The rewards are pairs of level and reward. With "1;a|5;b|9;c" a main city of level 5 gets "b".
// Level 7 has no pair of its own and gets "c", the last one, not the nearest below. Malformed
// pairs are skipped, and with no good pair the result is empty.
std::string DailyTaskController::getRewardBylevel(const std::string& rewards) {
    const std::string level = std::to_string(FunBuildController::getMainCityLv());
    std::string last;
    for (const auto& pair : splitRows(rewards, "|", ";")) {
        if (pair.size() != 2) continue;
        last = pair[1];
        if (pair[0] == level) break;
    }
    return last;
}
