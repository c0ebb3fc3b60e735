#include "game/activity/NewbeeCastle/NewbeeCastleController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/activity/NewbeeCastle/NewbeeCastleNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"

void NewbeeCastleController::start() {
    *this = {};
    request("castleLevelUp.getLevel", {}, [this](const Dictionary& reply) {
        curLevel = Value(reply.number("castlelevel", 1) + 1).integer();
        CCSafeNotificationCenter::postNotification(kNewbeeCastleLevels);
    });
}

void NewbeeCastleController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (newKey == "openNewbeeCastleView") {
        openFull("NewbeeCastleView");
    } else if (newKey == "checkNewbeeCastleEnableState" && data.isDictionary()) {
        data.dictionary().set("state", checkEnableState());
    } else if (newKey == "checkNewbeeCastlePopupView" && data.isDictionary()) {
        data.dictionary().set("beNewbeePop", false);
    }
}

bool NewbeeCastleController::checkEnableState() const {
    if (curLevel == 0 || !isFunOpenByKey("newbee_castle_reward")) return false;
    int lastReward = 0;
    for (const auto& [id, row] : getGroupByKey("newbee_castle_reward")) {
        lastReward = std::max(lastReward, row.dictionary().integer("level"));
    }
    // Beyond the highest level the honour levels go on counting.
    constexpr int kHighest = 30;
    int castle = FunBuildController::getMainCityLv();
    if (castle == kHighest) castle += FunBuildController::getMainCityHonorLv();
    return castle < lastReward || curLevel <= lastReward;
}
