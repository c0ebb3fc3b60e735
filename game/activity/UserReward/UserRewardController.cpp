#include "game/activity/UserReward/UserRewardController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

void UserRewardController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (!isFunOpenByKey("pay_user_reward")) return;
    if (newKey == "createDragonTreasureNode") {
        const auto building = data.as<Node>();
        if (!building) return;
        if (const NodePtr cell = Screens::getInstance().create("UserRewardBuildCell")) building->addChild(cell);
    } else if (newKey == "getDataInit") {
        getDataInfo();
    } else if (newKey == "showPayUserReward") {
        openDialog("UserRewardView");
    }
}

void UserRewardController::getDataInfo() {
    request("userpayreward.info", {}, [this](const Dictionary& reply) {
        info = reply;
        CCSafeNotificationCenter::postNotification(kUserRewardArrived);
        CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY);
    });
}
