/*
 * Runs a share button that rests until a given end time. The constructor locks it and asks the
 * server for the state; the observer set up in watch stores the answer in end_. From then on
 * refresh, called once a second, turns end_ into a countdown or an enabled button. A press
 * publishes the feed, asks for the state again and locks the button.
 */
#include "game/CommonPopup/RecallShare.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/TriggerEventUtils.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/CommonSocial.h"
#include "host/GameSettings.h"

namespace {

constexpr char kTitle[] = "150932";
/// The configuration row with the link and the pictures.
constexpr char kSettings[] = "recall_share";

}  // namespace

void setShareTitle(Button* button, std::string_view textId, double left) {
    CCCommonUtilsForLua::setButtonTitle(button,
                                        left > 0 ? getLang(textId) + "\n" + format_time(left) : getLang(textId));
}

RecallShare::RecallShare(std::string activityId, Button* button, const char* name, Value kind)
    : activityId_(std::move(activityId)), button_(button), name_(name), kind_(std::move(kind)) {
    button_->setEnabled(false);
    setShareTitle(button_, kTitle);
    TriggerEventUtils::askForShare(TriggerEventUtils::CallByRecall);
}

void RecallShare::watch(Node* screen) {
    // This callback and the one scheduled below hold a bare this, so the object must live as long
    // as the screen may run them.
    CCSafeNotificationCenter::observe(screen, kActivityReported, [this](const Value& answer) {
        const Dictionary state = answer.dictionary();
        // Answers about the two other share kinds, or without an end time, leave end_ as it was.
        const int type = state.integer("type");
        if (type == TriggerEventUtils::CallByWeiBo || type == TriggerEventUtils::CallByWeiXin || !state.has("endTime"))
            return;
        // Rounded up so that the button never wakes a fraction of a second early: 1000.2 becomes
        // 1001.
        end_ = std::ceil(secondsOf(state["endTime"]));
    });
    refresh();
    screen->scheduleInScene([this](float) { refresh(); }, 1);
}

void RecallShare::refresh() {
    // With no end known, or with the activity closed, the button keeps its present state, which
    // after construction is locked.
    if (!end_ || !ActivityController::isActivityOpen(activityId_)) return;
    // With the end at 1000 and the clock at 940, 60 seconds remain and the button rests. At 1005
    // the -5 is raised to 0, which unlocks it and drops the time from its title.
    const double left = std::max(0.0, *end_ - getTimeStamp());
    button_->setEnabled(left <= 0);
    setShareTitle(button_, kTitle, left);
}

void RecallShare::press() {
    // Without a login this press ends here: no feed, no share event, and the button is not locked.
    if (!CCCommonUtilsForLua::fbIsLogin()) return CCCommonUtilsForLua::fbLogin();
    const std::string country = GlobalData::getRegCountry();
    // KR has its own text and its own picture below; MO has its own text but the common picture.
    const char* text = country == "KR" ? "151648" : country == "MO" ? "151645" : "151647";
    const auto setting = [](std::string_view name) { return fieldOf(kSettings, name); };
    CCCommonUtilsForLua::fbPublishFeedDialog(name_, "Tarnholt", getLang(text), setting("link"),
                                             setting(country == "KR" ? "picture_kr" : "picture"), kind_);
    TriggerEventUtils::triggerShare("recall");
    CCCommonUtilsForLua::flyHint(getLang("105552"));
    TriggerEventUtils::askForShare(TriggerEventUtils::CallByRecall);
    button_->setEnabled(false);
}
