#include "game/recall/RecallController.h"

#include "CommonLib/Request.h"
#include "game/controller/ActivityController.h"
#include "host/GameClock.h"

void RecallController::initServerData(const Dictionary& login) {
    if (!login.has("RegRec_endTime")) return;
    endTime_ = login.number("RegRec_endTime") / 1000;
    if (!login.has("RegRec_lastReceiveTime")) return;
    lastRewardTime_ = login.number("RegRec_lastReceiveTime") / 1000;
    rewardCount_ = 0;
    request("region.recall.open.ui", {},
            [this](const Dictionary& reply) { rewardCount_ = reply.integer("receive_num", rewardCount_); });
}

bool RecallController::isRecallOpen() const { return endTime_ > GlobalData::getTimeStamp(); }

bool RecallController::isCanRwdToday() const {
    return isRecallOpen() && rewardCount_ < kRewards && !ActivityController::checkIsToday(lastRewardTime_);
}
