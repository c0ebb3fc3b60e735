/*
 * Tracks which castle level's reward is next and claims it from the server. At the start
 * everything is reset and the level is asked for; the reply sets curLevel, and each claim moves it
 * on. Both tell their listeners after the change. The configured rewards are read on first use and
 * kept sorted, which the check for remaining rewards and the reward screen rely on.
 */
#include "game/activity/NewbeeCastle/NewbeeCastleController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/activity/NewbeeCastle/NewbeeCastleNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"

void NewbeeCastleController::start() {
    *this = {};
    getCurRewardLevel();
}

void NewbeeCastleController::getCurRewardLevel() {
    request(this, "castleLevelUp.getLevel", {}, [this](const Dictionary& reply) {
        // The server names the last claimed level, and the next one is due: 4 gives 5. A reply
        // without the field counts as 1 and gives 2.
        curLevel = Value(reply.number("castlelevel", 1) + 1).integer();
        CCSafeNotificationCenter::postNotification(kNewbeeCastleLevels);
    });
}

void NewbeeCastleController::getLevelReward() {
    // The level is held as it was when asked, since curLevel may move before the reply. For a
    // claim of 5 the result is 6, and a curLevel that is higher by then isn't lowered.
    const auto take = [this, level = curLevel](const Dictionary& reply) {
        createTableFlyReward(reply.array("reward"));
        // The server may have told of it before.
        curLevel = std::max(curLevel, level + 1);
        CCSafeNotificationCenter::postNotification(kNewbeeCastleReward);
    };
    request(this, "castleLevelUp.reward", {{"level", curLevel}}, take);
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

const std::vector<Dictionary>& NewbeeCastleController::getXMLData() {
    // Rows that were found are kept; an empty result is looked up again at the next call.
    if (!xmlData_.empty()) return xmlData_;
    for (const auto& [id, row] : getGroupByKey("newbee_castle_reward").records()) xmlData_.push_back(row);
    std::stable_sort(xmlData_.begin(), xmlData_.end(),
                     [](const Dictionary& a, const Dictionary& b) { return a.number("level") < b.number("level"); });
    return xmlData_;
}

bool NewbeeCastleController::getFunOpen() { return isFunOpenByKey("newbee_castle_reward"); }

bool NewbeeCastleController::checkEnableState() {
    if (!getFunOpen() || curLevel == 0) return false;
    const int lastReward = getXMLData().empty() ? 0 : getXMLData().back().integer("level");
    // With 30 as the last reward, a castle at 30 still has something to claim while curLevel is
    // 30, and nothing at 31.
    return castleLevel() < lastReward || curLevel <= lastReward;
}

int NewbeeCastleController::castleLevel() {
    constexpr int kHighest = 30;
    const int castle = FunBuildController::getMainCityLv();
    // Level 30 with honour level 2 counts as 32; below 30 the honour level is ignored.
    return castle == kHighest ? castle + FunBuildController::getMainCityHonorLv() : castle;
}
