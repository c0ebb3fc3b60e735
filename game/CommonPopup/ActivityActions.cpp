/*
 * Picks an event's story text and opens the screen that its "exchange" value leads to. open builds
 * the screen and hands it to show, which swaps or stacks popups; its result tells the caller
 * whether the kind was handled here. The lucky day's story is put together from the controller's
 * counts and luckyAction.
 */
#include "game/CommonPopup/ActivityActions.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "host/ActivityExcView.h"
#include "host/CLuckdayController.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/DynamicResourceController2.h"
#include "host/PopupViewController.h"

namespace {

// Empty without a positive lucky id or a positive "action" in its row; story then passes an empty
// name into the text.
std::string luckyAction() {
    const int action = CLuckdayController::iLuckyId();
    if (action <= 0 || tonumber(fieldOf(action, "action")) <= 0) return {};
    return getLang(fieldOf(action, "typename"));
}

void show(const NodePtr& screen, Shown shown, activityActions::Where where) {
    if (!screen) return;
    // The old popup goes before the new one is added, since the other order would take off the new
    // screen.
    if (where == activityActions::Where::InPlace) PopupViewController::removeLastPopupView();
    if (shown == Shown::Full) PopupViewController::addPopupInView(screen);
    else PopupViewController::addPopupView(screen);
}

}  // namespace

std::string activityActions::story(const ActivityEventObj& event) {
    if (event.id() != kLuckyDay) return getLang(event.get<std::string>("story"));
    const int total = CLuckdayController::totalTimes();
    // The last value is what remains: 10 in total and 4 taken give 6.
    return getLang("9400543", total, fieldOf("99027", "k7"), luckyAction(),
                   total - CLuckdayController::getEffectTimes());
}

bool activityActions::offersSong() { return CCCommonUtilsForLua::getLanguage() == "zh_TW"; }

bool activityActions::open(const ActivityEventObj& event, Where where) {
    const auto kind = event.get<std::string>("exchange");
    if (kind == kExchange) {
        show(ActivityExcView::create(event), Shown::Full, where);
    } else if (kind == kNewExchange) {
        show(ActivityExcNewView::create(event), Shown::Dialog, where);
    } else if (kind == kVote) {
        show(ActivityVoteView::create(), Shown::Full, where);
    } else if (kind == kSong) {
        // Without the resource a hint appears and the result is still true, so the caller tries
        // nothing else.
        if (!DynamicResourceController2::checkDynamicResource("activity_res"))
            CCCommonUtilsForLua::flyHint(getLang("E100091"));
        else show(Screens::getInstance().create("MoravinShareView"), Shown::Dialog, where);
    } else {
        return false;
    }
    return true;
}
