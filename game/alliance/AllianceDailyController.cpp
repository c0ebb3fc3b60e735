/*
 * Looks up a treasure's texts by its task id, and sends what the player does with treasures
 * through one shared request. A reply shows its rewards, asks the host for both lists anew and
 * then tells the screen.
 */
#include "game/alliance/AllianceDailyController.h"

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "host/AllianceDailyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"

namespace alliance {

void AllianceDailyQuestInfo::update(const Dictionary& data) {
    id = data.text("taskId");
    // Cleared first, so that data without a task id leaves no text of the previous treasure
    // behind.
    nameId = name = color = description = "";
    if (id.empty()) return;
    nameId = fieldOf(id, "name");
    name = getLang(nameId);
    color = fieldOf(id, "color");
    description = fieldOf(id, "m_description");
}

void AllianceDailyController::ask(const char* command, const std::string& uid, const Sending& sending) {
    const auto take = [](const Dictionary& reply) {
        if (reply.array("award").size() > 0) createTableFlyReward(reply.array("award"));
        ::AllianceDailyController::startGetSendQuests();
        ::AllianceDailyController::startGetDailyQuests();
        // The two fetches above have only been started here. What they bring later is found by the
        // screen's own timer.
        CCSafeNotificationCenter::postNotification(MSG_TREASURES_CHANGED);
    };
    request(&getInstance(), command, {{"uid", uid}}, take, sending);
}

}  // namespace alliance
