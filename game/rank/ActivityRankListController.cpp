/*
 * Sends an event's commands and keeps the replies under the name of the command, so that a view
 * told of an arrival by the tab's index can look the data up here. The reply is stored before the
 * notification goes out.
 */
#include "game/rank/ActivityRankListController.h"

#include "CommonLib/Request.h"
#include "game/rank/RankNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void ActivityRankListController::getRankListInfoCmd(const std::string& cmdName, int btnIndex) {
    const auto done = [cmdName, btnIndex](const Dictionary& reply) {
        getInstance().replies_[cmdName] = reply;
        CCSafeNotificationCenter::postNotification(kActivityRanking, btnIndex);
    };
    request(&getInstance(), cmdName, {}, done);
}

void ActivityRankListController::hideRankNameCmd(const std::string& cmdName, int btnIndex,
                                                 const std::string& dataName) {
    request(&getInstance(), cmdName, {}, [btnIndex, dataName](const Dictionary& reply) {
        // The answer to hiding isn't stored itself: its "myHide" goes into the ranking kept under
        // `dataName`. Without that ranking nothing changes and nobody is told.
        auto* ranking = findIn(getInstance().replies_, dataName);
        if (!ranking) return;
        ranking->set("myHide", reply["myHide"]);
        CCSafeNotificationCenter::postNotification(kActivityNameHidden, btnIndex);
    });
}

std::optional<Dictionary> ActivityRankListController::getRankListData(const std::string& cmdName) const {
    const auto* found = findIn(replies_, cmdName);
    return found ? std::optional(*found) : std::nullopt;
}
