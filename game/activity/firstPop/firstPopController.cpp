/*
 * Chooses one popup when the host asks, notes it in the player's counts for the day and opens it.
 * The first popup of a day is drawn evenly from a short configured list; after that, or when the
 * drawn one is not ready, a weighted draw decides among the configured rules. A key is either a
 * row of kPopups, with its own check and opener, or the activity prefix followed by an event's id.
 * An interval between choices and a cap for the day can each end a call early.
 */
#include "game/activity/firstPop/firstPopController.h"

#include <algorithm>
#include <string_view>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "CommonLib/Tables.h"
#include "game/activity/UserReward/UserRewardController.h"
#include "game/activity/firstPop/ShownCounts.h"
#include "game/controller/ActivityController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "host/CActivityPopupUIManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/DayChores.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/MonthCardRecord.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PortActController.h"

namespace {

constexpr std::string_view kActivityPrefix = "Activity_pop_";
constexpr char kMergedServers[] = "57145";
constexpr char kSubscriptionPack[] = "300";

void showActivity(const std::string& id) {
    constexpr int kAfterLogin = 4;
    postEventLog("LogActivityEntrance", {{"actId", id}, {"pos", kAfterLogin}});
    host::ActivityController::shouActUIById(id);
}

bool wantsPacks() { return KeyValueStore::boolean("ISetting_Pack", true); }

// Each condition can refuse by itself: the login-day reward, the daily view's first opening, the
// setting to show it after the login, and a running tutorial.
bool canSignIn() {
    if (PortActController::m_isRdLoginDay() != 0 || !dayChores::isFirstOpenDailyView() ||
        !dayChores::isShownAfterLogin() || GuideController::isInTutorial()) {
        return false;
    }
    // Newcomers are led to their own rewards.
    return !CCCommonUtilsForLua::isTestPlatformAndServer("guide_3") || PortActController::m_newLoginDay() != 0 ||
           PortActController::m_newPalyerRDMap().empty();
}

// The pack is looked up first because its id is the key to the card record. The offer stands only
// while that record exists and is not bought.
bool canSubscribe() {
    if (!isFunOpenByKey("subscribe")) return false;
    const auto pack = packs().hasItemByType(kSubscriptionPack);
    if (!pack) return false;
    const MonthCardRecord card(GlobalDataCtr::getMonthCardInfoList()[pack->id]);
    return card && !card.getBuy();
}

bool isActivityReady(const std::string& id) {
    const ActivityObj event = ActivityController::getActObj(id);
    return event && event.isRunning() && FunBuildController::getMainCityLv() >= event.getcastle_level();
}

void showMonthCard() {
    // The level is tested when the popup opens, not in its table row, so a lower city has the
    // popup counted but sees no screen.
    if (FunBuildController::getMainCityLv() >= ActivityController::mShowMainCityLv_1())
        firstPopController::getInstance().month_pop_open();
}

void showSevenDays() {
    if (isFunOpenByKey("luck_draw")) openFull("SevenDayPayView");
    else CActivityPopupUIManager::popupSevenDayPayView();
}

struct Popup {
    std::string_view key;
    bool (*isReady)();
    void (*open)();
};
constexpr Popup kPopups[] = {
    {"gift_pop", wantsPacks, [] { ActivityController::showEnterViewByType("gift_pop"); }},
    {"sign_pop", canSignIn, [] { ActivityController::showEnterViewByType("sign_pop"); }},
    {"month_pop", wantsPacks, showMonthCard},
    {"event_pop", [] { return true; }, [] { ActivityController::showRandomActPop(); }},
    {"sevenday_pop", [] { return true; }, showSevenDays},
    {"subscribe_pop", canSubscribe, [] { openDialog("LuaSubscribeView"); }},
    {"mergeActivity_pop", [] { return ActivityController::isActivityOpen(kMergedServers); },
     [] { showActivity(kMergedServers); }},
    {"userReward_pop", [] { return userRewards().getFunOpen(); }, [] { openDialog("UserRewardView"); }},
};

// Gives a pointer into the constant table, which stays valid for the whole run; null means that
// the key may still name an activity.
const Popup* find(const std::string& key) {
    const auto found =
        std::find_if(std::begin(kPopups), std::end(kPopups), [&](const Popup& each) { return each.key == key; });
    return found == std::end(kPopups) ? nullptr : found;
}

/// The activity that a key names; empty for other keys.
std::string activityOf(const std::string& key) {
    if (!key.starts_with(kActivityPrefix)) return {};
    const std::string id = key.substr(kActivityPrefix.size());
    // "Activity_pop_57145" gives "57145"; "Activity_pop_0" gives an empty text, which isReady()
    // turns down.
    return Value(id).number() > 0 ? id : std::string();
}

bool isReady(const std::string& key) {
    if (const Popup* popup = find(key)) return popup->isReady();
    const std::string activity = activityOf(key);
    return !activity.empty() && isActivityReady(activity);
}

void open(const std::string& key) {
    // Call it only for a key that isReady() has accepted: a key that is neither in the table nor
    // an activity would reach showActivity with an empty id.
    if (const Popup* popup = find(key)) popup->open();
    else showActivity(activityOf(key));
}

// Nothing when the field does not spell a number; the callers then apply no limit.
std::optional<double> numberIn(const std::string& row, std::string_view field) {
    double number = 0;
    return spellsNumber(fieldOf(row, field), number) ? std::optional(number) : std::nullopt;
}

}  // namespace

std::vector<firstPopController::Rule> firstPopController::getShowEnterViewConfig() {
    std::vector<Rule> rules;
    // A row reads popup;count;weight. One with fewer than three fields, or with a count or weight
    // that is no number, is left out.
    for (const auto& fields : splitRows(fieldOf("99033", "k2"), "|", ";")) {
        double count = 0, weight = 0;
        if (fields.size() < 3 || !spellsNumber(fields[1], count) || !spellsNumber(fields[2], weight)) continue;
        // The last row for a popup wins and takes its place at the end of the list. A negative
        // weight becomes 0, since the draw below needs sums that never fall.
        std::erase_if(rules, [&](const Rule& rule) { return rule.popup == fields[0]; });
        rules.push_back({fields[0], static_cast<int>(count), std::max(0, static_cast<int>(weight))});
    }
    return rules;
}

void firstPopController::activityShowEnterView() {
    if (GlobalData::playerInfo().get<int>("AccountLocked") == 1) return;
    const std::string player = GlobalDataCtr::getPlayerName();
    auto counts = ShownCounts::ofToday("show.enter.view.popup.sign" + player, "show.enter.view.popup.time" + player);
    const double now = getWorldTime();
    const auto interval = numberIn("99018", "k2");
    // With an interval of 60 and a last time of 100, a call at 130 ends here and leaves the time
    // at 100, so one at 160 goes on. The first call has no last time and passes.
    if (lastTime_ && interval && now - *lastTime_ < *interval) return;
    // Set before anything is chosen, so a call that finds no popup ready starts the interval anew
    // as well.
    lastTime_ = now;
    // A popup counts as shown whether or not its screen then opens.
    const auto show = [&counts](const std::string& popup) {
        counts.add(popup);
        open(popup);
    };

    // No counts means that nothing has been shown today. This is tested before the loop below,
    // which adds zeros through know().
    if (counts.empty()) {
        const auto first = splitString(fieldOf("99033", "k1"), ";");
        const std::string chosen = first.empty() ? std::string() : first[randomBelow(static_cast<int>(first.size()))];
        // find() admits only popups from the table here, not activities. If the drawn one is not
        // ready, the weighted draw follows.
        if (find(chosen) && isReady(chosen)) return show(chosen);
    } else if (const auto cap = numberIn("99033", "k3"); cap && counts.total() >= *cap) {
        // The cap covers all popups of the day together: with 3 in k3, nothing more opens once
        // three have been counted.
        return;
    }

    std::vector<Rule> ready;
    int total = 0;
    for (const Rule& rule : getShowEnterViewConfig()) {
        // Changes only the map in memory; the zero reaches the store when add() writes the chosen
        // popup.
        counts.know(rule.popup);
        if ((rule.count > 0 && counts.of(rule.popup) >= rule.count) || !isReady(rule.popup)) continue;
        ready.push_back(rule);
        total += rule.weight;
    }
    // Reached with 0 when no rule is ready or all ready ones weigh 0. Past this line the draw is
    // below the sum of the weights, so the search must find a rule and its result needs no check.
    if (total < 1) return;
    int drawn = randomBelow(total);
    // The draw is lowered by each weight until it falls below 0. Weights 2, 0 and 3 give draws
    // from 0 to 4: 0 and 1 take the first rule, 2 to 4 the third, and the rule of weight 0 is
    // never taken.
    const auto chosen =
        std::find_if(ready.begin(), ready.end(), [&](const Rule& rule) { return (drawn -= rule.weight) < 0; });
    show(chosen->popup);
}

void firstPopController::month_pop_open() {
    // This method is also the observer's callback: the finished wait is dropped here, and a new
    // one begins below if the packs are still not there.
    waiting_.reset();
    if (!packs().getHasInitdata()) {
        waiting_ = std::make_shared<Object>();
        CCSafeNotificationCenter::registerScriptObserver(
            waiting_.get(), [](const Value&) { getInstance().month_pop_open(); }, MSG_OLD_EXCHANGE_INIT);
        return;
    }
    constexpr int kAfterLogin = 3;
    if (isFunOpenByKey("month_card")) openFull("MonthCardView");
    else LuaController::openPopViewInLua({{"name", "MonthCardView"}});
    postEventLog("logMonthCard", {{"pos", kAfterLogin}});
}
