#include "game/activity/firstPop/LoginSloganController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"

void LoginSloganController::sendGetData() {
    if (!isFunOpenByKey("login_slogan")) return;
    request("login.slogan.config", {}, [this](const Dictionary& reply) {
        cards_ = reply.array("configs");
        hasData_ = true;
        if (showWhenReady_) show();
    });
}

void LoginSloganController::showEnterView() {
    if (hasData_) {
        show();
    } else {
        showWhenReady_ = true;
    }
}

void LoginSloganController::show() {
    showWhenReady_ = false;
    if (!cards_.empty()) openSelf("MonthRewardController", {cards_});
}
