#include "game/newuserquest/NewUserQuestController.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {
constexpr int kClaimable = 2;
}

void NewUserQuestController::initData(const Dictionary& login) {
    begin = login.dictionary("newplayercarnival").boolean("begin", begin);
}

std::map<std::string, Dictionary>& NewUserQuestController::quests() {
    if (quests_.empty()) {
        // Copies: the player's progress is written into them.
        for (const auto& [id, row] : getGroupByKey("carnival")) quests_[id] = row.dictionary().copy();
    }
    return quests_;
}

bool NewUserQuestController::takeTask(const Dictionary& sent) {
    const auto quest = quests().find(sent.text("taskId"));
    if (quest == quests().end()) return false;
    quest->second.set("curProgress", sent["current"]);
    quest->second.set("state", sent["status"]);
    quest->second.set("items", sent["rewards"]);
    quest->second.set("order", sent["order"]);
    return sent.integer("status") == kClaimable;
}

void NewUserQuestController::parsePushTask(const Dictionary& push) {
    bool someClaimable = false;
    for (const Value& task : push.array("updateTasks")) someClaimable = takeTask(task.dictionary()) || someClaimable;
    if (someClaimable) CCSafeNotificationCenter::postNotification(MSG_carnival_data);
    finalScore = push.integer("finalScore", finalScore);
    finalStatus = push.integer("finalStatus", finalStatus);
}

void NewUserQuestController::parseBegin() {
    begin = true;
    sendGetQuestData();
}

void NewUserQuestController::sendGetQuestData() {
    if (!isFunOpenByKey("Novice_Carnival") || !begin) return;
    request("newplayercarnival.get", {}, [this](const Dictionary& reply) { praseData(reply); });
}

void NewUserQuestController::praseData(const Dictionary& reply) {
    if (!reply.has("dayTasks")) return setIsOldAccount(true);
    for (const Value& day : reply.array("dayTasks")) {
        for (const Value& task : day.array()) takeTask(task.dictionary());
    }
    finalScore = reply.integer("finalScore");
    finalStatus = reply.integer("finalStatus");
    regDay = reply.integer("regDay");
    const double left = reply.number("leftTime") / 1000;
    m_activeTime = getWorldTime() + left;
    setIsOldAccount(left <= 0);
    if (std::exchange(opensWithData_, false)) openCarnvialView();
}

void NewUserQuestController::setIsOldAccount(bool isOld) {
    isOldAccount_ = isOld;
    if (const auto layer = UiCompoentControoller::getInstance().getCompoentLayer()) layer->showCarnivalNode(!isOld);
}

bool NewUserQuestController::isOpen() const {
    return isFunOpenByKey("Novice_Carnival") && !isOldAccount_.value_or(false);
}

int NewUserQuestController::getRewardQuestCount() const {
    return static_cast<int>(std::count_if(quests_.begin(), quests_.end(), [](const auto& quest) {
        return quest.second.integer("state") == kClaimable;
    }));
}

void NewUserQuestController::openView() {
    constexpr int kDays = 7;
    const double today = kDays - std::floor((m_activeTime - getWorldTime()) / SEC_OF_DAY);
    if (today > regDay) {
        opensWithData_ = true;
        sendGetQuestData();
    } else {
        openCarnvialView();
    }
}

void NewUserQuestController::openCarnvialView() const {
    postEventLog("NewPlayerCarnivalOpenView", {{"day", regDay}});
    openFull("NewUserQuestView");
}

void NewUserQuestController::Trigger(int event) {
    if (isOpen()) request("newplayercarnival.trigger", {{"event", event}});
}
