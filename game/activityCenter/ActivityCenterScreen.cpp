/*
 * Shows the subscription button on iOS while the centre is open, and opens the tournament screen
 * that fits a reply. Leaving hides the button and calls unsignActivitys().
 */
#include "game/activityCenter/ActivityCenterScreen.h"

#include "game/controller/ActivityNotifications.h"
#include "game/dailyActivity/DailyActivityManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DayChores.h"
#include "host/LuaController.h"

namespace {

/// The dragon tournament has told where it stands: its screen opens.
void openDragonPlayoff(const Dictionary& reply) {
    if (reply.has("errorCode")) return;
    constexpr int kFirstRound = 2, kLastRound = 6, kKnockOut = 4;
    const int state = reply.integer("state");
    // State 3 with 2 turns opens the Against view, with 4 turns the Knock view; state 1 or 7 opens
    // the plain one, whatever the turns.
    const bool isPlaying = state >= kFirstRound && state <= kLastRound;
    const char* screen = !isPlaying                           ? "DragonPlayoffView"
                         : reply.integer("turns") < kKnockOut ? "DragonPlayoffAgainstView"
                                                              : "DragonPlayoffKnockView";
    LuaController::openPopViewInLua({{"name", screen}});
}

}  // namespace

void ActivityCenterScreen::onEnter() {
    dayChores::showSubscriptionButton(CCCommonUtilsForLua::isIOS());
    CCSafeNotificationCenter::observe(this, {MSG_DRAGON_PLAYOFF_TURNS_COMMAND_BACK}, [this](const Value& reply) {
        // Replies are dropped while the centre is not running, so no screen opens over another
        // place.
        if (isRunning() && reply.isDictionary()) openDragonPlayoff(reply.dictionary());
    });
    atExit([] {
        dayChores::showSubscriptionButton(false);
        dailyActivities().unsignActivitys();
    });
}
