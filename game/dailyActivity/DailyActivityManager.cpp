/*
 * Decides which rows the daily hub shows, how they stand and where they lead. getActivityData
 * reads the "event_conform" configuration, lets findState ask the feature behind a row for its
 * state, and sorts what is left. The rows are built anew on every call; what lasts between calls
 * is isNew_, the note of which events the player has yet to look at. signActivity fills that note
 * while the rows are built, and gotoSystem clears it when the event centre opens.
 */
#include "game/dailyActivity/DailyActivityManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/TimeLimitBuff/TimeLimitBuffManager.h"
#include "game/activity/NewbeeCastle/NewbeeCastleController.h"
#include "game/controller/ActivityController.h"
#include "host/CommonHints.h"
#include "host/DailyActiveController.h"
#include "host/DayChores.h"
#include "host/FunBuildController.h"
#include "host/LotteryController.h"
#include "host/LuaController.h"
#include "host/PortActController.h"
#include "host/SacrificeInfo.h"

namespace {

using Row = DailyActivityManager::Row;

constexpr char kAnniversary[] = "57192";

/// Fills in how a row stands; false for one that is not shown now.
bool findState(Row& row) {
    // Rows start with enable and finish false, so a case sets just what differs. A type from the
    // configuration that matches no case falls through to the last return and isn't shown.
    switch (row.type) {
        case DailyRow::DAILY_REWARD:
            row.finish = PortActController::m_isRdLoginDay() == 1;
            row.enable = !row.finish;
            return true;
        case DailyRow::DAILY_LOTTERY: row.enable = LotteryController::getLotteryCost1() == 0; return true;
        case DailyRow::DAILY_ACTIVE_REWARD:
            row.enable = DailyActiveController::canGetReward();
            // Full points alone don't finish the row: while a reward can still be taken it stays
            // enabled. With 100 of 100 points and one reward left it is enabled; once that is
            // taken it is finished.
            row.finish =
                !row.enable && DailyActiveController::getActivePoints() >= DailyActiveController::getTotalPoint();
            return true;
        // This call also notes events that have begun to run, so building the rows changes isNew_.
        case DailyRow::DAILY_ACTIVITY: row.enable = dailyActivities().signActivity(); return true;
        case DailyRow::DAILY_NEWBEE_REWARD: {
            constexpr int kWall = 2, kDays = 7;
            // The row needs a wall of level 2 or higher and a reward map that isn't empty;
            // otherwise it is hidden, not just disabled.
            if (dayChores::wallLevel() < kWall || PortActController::m_newPalyerRDMap().empty()) return false;
            row.finish = PortActController::getNewHaveGetReward();
            // The login day must be below 7: on day 6 an untaken reward enables the row, on day 7
            // it doesn't, though the row is still shown.
            row.enable = !row.finish && PortActController::getNewLoginDay() < kDays;
            return true;
        }
        case DailyRow::DAILY_WISH: {
            constexpr int kWishingWell = 428000;
            if (FunBuildController::getMaxLvBuildByType(kWishingWell) <= 0) return false;
            row.enable = GlobalData::sacrificeInfo().canFreePray();
            // A free wish enables the row. It is finished when neither a free wish nor another one
            // is possible; in between, with no free wish but others left, it is neither.
            row.finish = !row.enable && !GlobalData::sacrificeInfo().canPray();
            return true;
        }
        case DailyRow::DAILY_TIME_REWARD: row.enable = PortActController::isCanRwd(); return true;
        // The assignment is also the result: the row is shown exactly while it is enabled. The
        // gold vow and the timed buff work the same way.
        case DailyRow::DAILY_GROUWTH_FUND: return row.enable = growthFund().checkEnableState();
        case DailyRow::DAILY_GOLD_VOW: return row.enable = goldVow().checkEnableState();
        // Shown without being enabled, so this row doesn't count for showTip() and sorts behind
        // the enabled ones. The anniversary row does the same.
        case DailyRow::DAILY_NEW_BEE: return newbeeCastle().checkEnableState();
        case DailyRow::TIME_LIMIT_BUFF:
            return row.enable = isFunOpenByKey("server_buff") && TimeLimitBuffManager::checkEnableState();
        case DailyRow::ACTIVITY_THREE_YEAR: return ActivityController::isActivityOpen(kAnniversary);
    }
    return false;
}

void openHostView(std::string_view name) { LuaController::openPopViewInLua({{"name", name}}); }

}  // namespace

// The returned rows are dropped. The call is made for its side effect: findState runs
// signActivity() for the event row, provided that row is open and the castle is high enough.
void DailyActivityManager::initConfig() { getActivityData(); }

std::vector<DailyActivityManager::Row> DailyActivityManager::getActivityData() {
    std::vector<Row> rows;
    const int castle = FunBuildController::getMainCityLv();
    for (const auto& [id, config] : getGroupByKey("event_conform").records()) {
        double level = 0;
        // A level that isn't a number hides the row, as does one above the castle's: level 10 is
        // hidden at castle 9 and passes at castle 10.
        if (config.text("open") != "1" || !spellsNumber(config.text("level"), level) || level > castle) continue;
        Row row{static_cast<DailyRow>(config.integer("type")), config};
        if (findState(row)) rows.push_back(row);
    }
    // The order is compared as text: 10 stands before 9.
    const auto place = [](const Row& row) { return std::tuple(row.finish, !row.enable, row.config.text("order")); };
    // False sorts before true, so unfinished rows come first, and among them the enabled ones.
    // Rows that are equal in all three parts keep the order of the configuration.
    std::stable_sort(rows.begin(), rows.end(), [&](const Row& a, const Row& b) { return place(a) < place(b); });
    return rows;
}

bool DailyActivityManager::showTip() {
    // Goes through the same rows as the screen, so a hidden feature can't raise the tip. The whole
    // list is built and sorted for each call.
    const auto rows = getActivityData();
    return std::any_of(rows.begin(), rows.end(), [](const Row& row) { return row.enable; });
}

bool DailyActivityManager::signActivity() {
    for (const std::string& id : ActivityController::getAllActivityIds()) {
        // An event gets its entry the first time it is found running. The check for an existing
        // entry keeps one that was already seen from becoming new again.
        if (!isNew_.contains(id) && ActivityController::getActObj(id).isRunning()) isNew_[id] = true;
    }
    // The whole map is asked, not just the events that run now: an unseen event that has ended
    // still counts until unsignActivitys().
    return std::any_of(isNew_.begin(), isNew_.end(), [](const auto& each) { return each.second; });
}

void DailyActivityManager::unsignActivitys() {
    // The entries are set to false and not erased. With an erased entry the next signActivity()
    // would take a running event for a new one.
    for (auto& [id, isNew] : isNew_) isNew = false;
}

std::optional<bool> DailyActivityManager::gotoSystem(DailyRow type) {
    switch (type) {
        case DailyRow::DAILY_REWARD: openHostView("PortActView"); break;
        case DailyRow::DAILY_LOTTERY: {
            constexpr int kLater = 2;
            if (!LotteryController::isLotteryOn()) {
                CCCommonUtilsForLua::flyHint(getLang("111153"));
                // The empty result sets this apart from false, which means that a view was asked
                // for.
                return {};
            }
            openHostView(LotteryController::type() == kLater ? "LotteryAct2View" : "LotteryActView");
            break;
        }
        case DailyRow::DAILY_ACTIVE_REWARD: openFull("DailyActiveView"); break;
        case DailyRow::DAILY_ACTIVITY:
            openFull("ActivityListView");
            // Opening the event centre counts as having seen the events noted so far; one that
            // starts later gets a fresh entry.
            unsignActivitys();
            return true;
        case DailyRow::DAILY_NEWBEE_REWARD: openFull("NewPlayerSignInRewardView"); break;
        case DailyRow::DAILY_WISH: openFull("SacrificePopUpView"); return true;
        case DailyRow::DAILY_TIME_REWARD: openDialog("TimeRewardView"); break;
        case DailyRow::DAILY_GROUWTH_FUND: openFull("GrowthFundView"); break;
        case DailyRow::DAILY_GOLD_VOW: openFull("GoldVowView"); break;
        case DailyRow::DAILY_NEW_BEE: openFull("NewbeeCastleView"); break;
        case DailyRow::TIME_LIMIT_BUFF: openDialog("TimeLimitBuffView"); break;
        case DailyRow::ACTIVITY_THREE_YEAR: openFull("Anniversary3view"); break;
    }
    return false;
}
