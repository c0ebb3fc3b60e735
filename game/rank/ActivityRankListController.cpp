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
        const auto ranking = getInstance().replies_.find(dataName);
        if (ranking == getInstance().replies_.end()) return;
        ranking->second.set("myHide", reply["myHide"]);
        CCSafeNotificationCenter::postNotification(kActivityNameHidden, btnIndex);
    });
}

std::optional<Dictionary> ActivityRankListController::getRankListData(const std::string& cmdName) const {
    const auto found = replies_.find(cmdName);
    return found == replies_.end() ? std::nullopt : std::optional(found->second);
}
