#include "game/controller/DailyTaskController.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "game/controller/DailyTaskNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

bool DailyTaskController::getNoFinishIconFlag() const {
    constexpr int kRewarded = 2;
    return std::any_of(dailyTaskList.begin(), dailyTaskList.end(),
                       [](const Dictionary& task) { return task.integer("state") != kRewarded; });
}

void OpenDailyTaskCommand::onReply(const Dictionary& params) {
    DailyTaskController& controller = DailyTaskController::getInstance();
    controller.allianceTaskNum = params.integer("allianceTaskNum");
    controller.boxId = params.text("newDailyTaskBoxRewardId");
    controller.boxState = params.integer("newDailyTaskBoxRewardState");
    if (params.has("dailyTaskList")) {
        controller.dailyTaskList.clear();
        for (const Value& task : params.array("dailyTaskList")) controller.dailyTaskList.push_back(task.dictionary());
    }
    CCSafeNotificationCenter::postNotification(MSG_OPEN_DAILY_TASK);
}

void OpenDailyTaskCommand::errorCallBack(const Dictionary& params) {
    const std::string code = params.text("errorCode");
    if (CCCommonUtilsForLua::isAllowShowHandleRecieveErrorDialog(code)) CCCommonUtilsForLua::flyText(getLang(code));
    CCSafeNotificationCenter::postNotification(MSG_RecommendClick);
}
