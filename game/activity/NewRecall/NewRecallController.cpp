/*
 * Keeps the player's part in the recall event and exchanges it with the server. Login data sets
 * the user type and the end time, and these decide whether the event runs and which screen opens.
 * The info and the tasks are asked for separately and stay empty until their replies come. A taken
 * reward or an accepted code changes the stored info in place, so the info must have arrived
 * before them. Listeners are told after the change, and read the new state from here.
 */
#include "game/activity/NewRecall/NewRecallController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/activity/NewRecall/NewRecallNotifications.h"
#include "host/CCSafeNotificationCenter.h"

NewRecallController::Friend::Friend(const Dictionary& sent)
    : name(sent.text("name")), allianceName(sent.text("allianceName")) {}

NewRecallController::Info::Info(const Dictionary& sent)
    : code(sent.text("code")),
      curDay(sent.integer("curDay")),
      todayGet(sent.integer("todayGet") == 1),
      maxCount(sent.integer("maxCount")) {
    // The place in the list is the day: the first entry belongs to day 1.
    for (const Dictionary& day : sent.array("loginRewardArr").records()) loginRewardArr.push_back(day.array("reward"));
    for (const Dictionary& each : sent.array("inviteArr").records()) inviteArr.emplace_back(each);
}

void NewRecallController::initData(const Dictionary& login) {
    if (!login.has("newRecallInfo")) return;
    const Dictionary info = login.dictionary("newRecallInfo");
    userType_ = info.text("userType");
    endTime_ = secondsOf(info["endTime"]);
    // Tasks of an earlier login no longer count; getTaskInfo gives null until they are asked for
    // again.
    tasks_.reset();
}

bool NewRecallController::getFunOpen() { return isFunOpenByKey("new_recall_invite"); }

// The last second still belongs to the event.
bool NewRecallController::checkTimeRight() const { return !userType_.empty() && getWorldTime() <= endTime_; }

std::string NewRecallController::getLeftTime() const {
    return checkTimeRight() ? format_time(endTime_ - getWorldTime()) : std::string();
}

void NewRecallController::fireCommonEvent(std::string_view newKey, const Value& data) {
    // When the event is closed, "checkRecallOpen" leaves the dictionary untouched, so the asker
    // sees no "result" from here.
    if (!getFunOpen() || !checkTimeRight()) return;
    if (newKey == "createNewRecallView") {
        openDialog(userType_ == "1" ? "NewRecallActivityView" : "NewRecallUnActivityView");
    } else if (newKey == "checkRecallOpen" && data.isDictionary()) {
        data.dictionary().set("result", true);
    }
}

void NewRecallController::getDataInfo() {
    request(this, "newrecall.info", {}, [this](const Dictionary& reply) {
        info_.emplace(reply);
        CCSafeNotificationCenter::postNotification(kNewRecallInfo);
    });
}

void NewRecallController::getDailyReward() {
    const auto take = [this](const Dictionary&) {
        // Without the info there is no mark to set, and nobody is told.
        if (!info_) return;
        info_->todayGet = true;
        CCSafeNotificationCenter::postNotification(kNewRecallReward);
    };
    request(this, "newrecall.login.reward", {}, take);
}

void NewRecallController::getDailyTask() {
    request(this, "newrecall.get.tasks", {}, [this](const Dictionary& reply) {
        tasks_.emplace();
        for (const Dictionary& task : reply.array("tasks").records())
            tasks_->push_back({task.text("taskId"), task.number("state") != 0});
    });
}

void NewRecallController::addActivityCode(const std::string& code) {
    request(this, "newrecall.input.code", {{"code", code}}, [this](const Dictionary& reply) {
        if (!info_) return;
        // The reply itself is the friend's record, read just like an entry of "inviteArr".
        info_->inviteArr.emplace_back(reply);
        CCSafeNotificationCenter::postNotification(kNewRecallFriend);
    });
}
