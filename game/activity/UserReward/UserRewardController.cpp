#include "game/activity/UserReward/UserRewardController.h"

#include <cmath>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/RequestAbout.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/Notifications.h"

namespace {

bool isDay(int day) { return day >= 0 && day < UserRewardController::kDays; }

}  // namespace

UserRewardController::Week::Week(const Dictionary& record)
    : curDay(record.integer("curDay")), exchangeId(record.text("exchangeId")), isBuy(record.text("isBuy") == "1") {
    if (!isDay(curDay)) curDay = 0;
    for (const Value& entry : record.array("confArr")) {
        const int day = entry.dictionary().integer("day", -1);
        if (isDay(day)) days[static_cast<std::size_t>(day)].rewards = readRewards(entry.dictionary().array("rewards"));
    }
    for (const Value& entry : record.array("acceptArr")) {
        const int day = entry.dictionary().integer("day", -1);
        if (isDay(day)) days[static_cast<std::size_t>(day)].isTaken = entry.dictionary().text("flag") == "1";
    }
}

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
    // The answer tells of the day that it was asked for on.
    request("userpayreward.info", {}, [dayEnd = GlobalDataCtr::getTomorrowTime()](const Dictionary& reply) {
        getInstance().week_.emplace(reply);
        getInstance().dayEnd_ = dayEnd;
        CCSafeNotificationCenter::postNotification(kUserRewardArrived);
        CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY);
    });
}

void UserRewardController::getReward() {
    requestAbout(
        "week of gifts", "userpayreward.accept", {}, [](const Dictionary& reply) { getInstance().take(reply); },
        getDataInfo);
}

void UserRewardController::take(const Dictionary& award) {
    if (const int day = award.integer("day", -1); week_ && isDay(day)) {
        if (std::exchange(week_->curDay, day) != day) dayEnd_ = GlobalDataCtr::getTomorrowTime();
        week_->days[static_cast<std::size_t>(day)].isTaken = true;
    }
    createTableFlyReward(award.array("reward"));
    CCSafeNotificationCenter::postNotification(kUserRewardTaken);
}

std::optional<int> UserRewardController::today() const {
    if (!week_) return std::nullopt;
    const double over = getTimeStamp() - dayEnd_;
    const double day = week_->curDay + (over < 0 ? 0 : 1 + std::floor(over / SEC_OF_DAY));
    return day < kDays ? std::optional(static_cast<int>(day)) : std::nullopt;
}

bool UserRewardController::canGetReward() const {
    const auto day = today();
    return day && week_->isBuy && !week_->days[static_cast<std::size_t>(*day)].isTaken;
}
