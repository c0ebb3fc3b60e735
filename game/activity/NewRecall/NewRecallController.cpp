#include "game/activity/NewRecall/NewRecallController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "host/GameClock.h"

void NewRecallController::initData(const Dictionary& login) {
    if (!login.has("newRecallInfo")) return;
    const Dictionary info = login.dictionary("newRecallInfo");
    userType_ = info.text("userType");
    endTime_ = info.number("endTime") / 1000;
}

bool NewRecallController::isOpen() const {
    return isFunOpenByKey("new_recall_invite") && !userType_.empty() && GlobalData::getWorldTime() <= endTime_;
}

void NewRecallController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (!isOpen()) return;
    if (newKey == "createNewRecallView") {
        openDialog(userType_ == "1" ? "NewRecallActivityView" : "NewRecallUnActivityView");
    } else if (newKey == "checkRecallOpen" && data.isDictionary()) {
        data.dictionary().set("result", true);
    }
}
