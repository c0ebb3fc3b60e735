/*
 * Keeps the week of paid rewards as the server last described it, and tells whether today's can be
 * taken. getDataInfo replaces the week as a whole, while take marks one day in it; both then post
 * a notification, on which listeners such as the chest in the city redraw. Outside events come in
 * through fireCommonEvent, which ignores them while the function is closed.
 */
#include "game/activity/UserReward/UserRewardController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/activity/UserReward/UserRewardNotifications.h"
#include "game/controller/LiBaoController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

// Guards the index into `days`, since day numbers come from the server.
bool isDay(int day) { return day >= 0 && day < UserRewardController::kDays; }

}  // namespace

UserRewardController::Week::Week(const Dictionary& record)
    : curDay(record.integer("curDay")), exchangeId(record.text("exchangeId")), isBuy(record.text("isBuy") == "1") {
    if (!isDay(curDay)) curDay = 0;
    for (const Dictionary& entry : record.array("confArr").records()) {
        // A missing day reads as -1 and is dropped, rather than passing for day 0.
        const int day = entry.integer("day", -1);
        if (isDay(day)) days[day].rewards = readRewards(entry.array("rewards"));
    }
    for (const Dictionary& entry : record.array("acceptArr").records()) {
        const int day = entry.integer("day", -1);
        if (!isDay(day)) continue;
        days[day].isTaken = entry.text("flag") == "1";
        // Separates a day the server reported as not taken from one it didn't mention;
        // canGetReward needs the former.
        days[day].isKnown = true;
    }
}

void UserRewardController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (!getFunOpen()) return;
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

bool UserRewardController::getFunOpen() { return firstFunOpenByKey("pay_user_reward"); }

void UserRewardController::getDataInfo() {
    request(&getInstance(), "userpayreward.info", {}, [](const Dictionary& reply) {
        // An empty reply clears the week, after which nothing can be taken.
        const auto& week = getInstance().week_ = reply.empty() ? std::nullopt : std::optional<Week>(reply);
        getInstance().isPackOrdered = week && packs().isBeingPaid(week->exchangeId);
        CCSafeNotificationCenter::postNotification(kUserRewardArrived);
        CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY);
    });
}

void UserRewardController::getReward() {
    request(&getInstance(), "userpayreward.accept", {}, [](const Dictionary& reply) { getInstance().take(reply); });
}

void UserRewardController::take(const Dictionary& award) {
    // The server's day also becomes the current one. A reply without a valid day leaves the week
    // as it was, but its reward is still shown.
    if (const int day = award.integer("day", -1); week_ && isDay(day)) {
        week_->curDay = day;
        week_->days[day].isTaken = true;
    }
    createTableFlyReward(award.array("reward"));
    // Posted after the day is marked, so listeners already see it as taken.
    CCSafeNotificationCenter::postNotification(kUserRewardTaken);
}

bool UserRewardController::canGetReward() const {
    if (!week_ || !week_->isBuy) return false;
    // The index is in range because both Week and take check the day before storing it.
    const Day& today = week_->days[week_->curDay];
    return today.isKnown && !today.isTaken;
}
