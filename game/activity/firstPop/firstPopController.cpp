#include "game/activity/firstPop/firstPopController.h"

#include <string_view>

#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "game/controller/ActivityController.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

namespace {

constexpr std::string_view kActivityPrefix = "Activity_pop_";

/// False for a popup that can't open now.
bool open(std::string_view popup) {
    if (popup == "gift_pop" || popup == "sign_pop") {
        ActivityController::showEnterViewByType(popup);
        return true;
    }
    if (popup == "event_pop") {
        ActivityController::showRandomActPop();
        return true;
    }
    if (popup == "month_pop") return openFull("MonthCardView") != nullptr;
    if (popup == "sevenday_pop") return openFull("SevenDayPayView") != nullptr;
    if (popup == "subscribe_pop") return openDialog("LuaSubscribeView") != nullptr;
    if (popup == "userReward_pop") return openDialog("UserRewardView") != nullptr;
    if (!popup.starts_with(kActivityPrefix)) return false;
    const std::string_view activity = popup.substr(kActivityPrefix.size());
    if (!ActivityController::isActivityOpen(activity)) return false;
    ActivityController::shouActUIById(activity);
    return true;
}

}  // namespace

void firstPopController::activityShowEnterView() {
    if (GlobalData::playerInfo().get<bool>("AccountLocked")) return;
    const double now = GlobalData::getWorldTime();
    const double interval = Value(CCCommonUtilsForLua::getPropById("99018", "k2")).number();
    if (lastTime_ && now - *lastTime_ < interval) return;
    lastTime_ = now;

    // Each entry is a popup with further fields behind a semicolon.
    const auto chain = splitString(CCCommonUtilsForLua::getPropById("99033", "k2"), "|");
    for (std::size_t tried = 0; tried < chain.size(); ++tried) {
        const std::string& entry = chain[next_++ % chain.size()];
        if (open(entry.substr(0, entry.find(';')))) return;
    }
}
