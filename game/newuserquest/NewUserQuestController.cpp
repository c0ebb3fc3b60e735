#include "game/newuserquest/NewUserQuestController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Request.h"
#include "host/CCSafeNotificationCenter.h"

NewUserQuestController& NewUserQuestController::getInstance() {
    static NewUserQuestController controller;
    if (controller.questData.empty()) {
        for (const auto& [id, row] : getGroupByKey("carnival")) controller.questData[id] = row.dictionary();
    }
    return controller;
}

void NewUserQuestController::initData(const Dictionary& login) {
    begin = login.dictionary("newplayercarnival").boolean("begin", begin);
}

void NewUserQuestController::parsePushTask(const Dictionary& push) {
    constexpr int kClaimable = 2;
    bool someClaimable = false;
    for (const Value& entry : push.array("updateTasks")) {
        const Dictionary sent = entry.dictionary();
        const auto quest = questData.find(sent.text("taskId"));
        if (quest == questData.end()) continue;
        quest->second.set("curProgress", sent["current"]);
        quest->second.set("state", sent["status"]);
        quest->second.set("items", sent["rewards"]);
        quest->second.set("order", sent["order"]);
        someClaimable = someClaimable || sent.integer("status") == kClaimable;
    }
    if (someClaimable) CCSafeNotificationCenter::postNotification("MSG_carnival_data");
    finalScore = push.integer("finalScore", finalScore);
    finalStatus = push.integer("finalStatus", finalStatus);
}

void NewUserQuestController::parseBegin() {
    begin = true;
    sendGetQuestData();
}

void NewUserQuestController::sendGetQuestData() {
    if (!isFunOpenByKey("Novice_Carnival")) return;
    request("newplayercarnival.get", {}, [this](const Dictionary& reply) {
        isOldAccount_ = reply.number("leftTime") <= 0 || !reply.has("dayTasks");
    });
}

void NewUserQuestController::Trigger(int event) {
    if (isFunOpenByKey("Novice_Carnival") && !isOldAccount_) request("newplayercarnival.trigger", {{"event", event}});
}
