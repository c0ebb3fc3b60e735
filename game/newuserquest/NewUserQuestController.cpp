/*
 * Keeps the carnival's state on the client: the configured tasks, what the server says of them,
 * the end time and the final reward. A full reply goes through praseData, which rebuilds the lists
 * per day; pushes and claims change tasks in place. questData_ and sevenDayInfo_ point to the same
 * task objects, so such a change shows in both. Whether the account takes part is settled in
 * setIsOldAccount, which also shows or hides the icon.
 */
#include "game/newuserquest/NewUserQuestController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/newuserquest/CarnivalIcon.h"
#include "game/newuserquest/NewUserQuestCommands.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"

CarnivalTask::CarnivalTask(const Dictionary& row)
    : id(row.text("id")),
      day(row.integer("day")),
      dialog(row.text("dialog")),
      value(row.text("value")),
      gotype(row.text("gotype")),
      go1(row.text("go1")),
      guide(row.text("guide")),
      predecessor(row.text("Predecessors")) {}

void CarnivalTask::take(const Dictionary& sent) {
    progress = sent.text("current", "0");
    state = sent.integer("status");
    rewards = sent.text("rewards");
    order = sent.number("order");
}

std::map<std::string, CarnivalTaskPtr>& NewUserQuestController::questData() {
    // Filled from the table on first use. The const getRewardQuestCount reads questData_ directly
    // and so counts 0 before that.
    if (questData_.empty()) {
        for (const auto& [id, row] : getGroupByKey("carnival").records())
            questData_[id] = std::make_shared<CarnivalTask>(row);
    }
    return questData_;
}

void NewUserQuestController::initData(const Dictionary& login) {
    begin = login.dictionary("newplayercarnival").boolean("begin", begin);
}

CarnivalTaskPtr NewUserQuestController::takeTask(const Dictionary& sent) {
    const auto* known = findIn(questData(), sent.text("taskId"));
    // An id that the table lacks gives null, so callers must test the result before they use it.
    if (!known) return nullptr;
    (*known)->take(sent);
    return *known;
}

void NewUserQuestController::praseData(const Dictionary& reply) {
    if (!reply["dayTasks"].isArray()) return setIsOldAccount(true);
    // Without this, push_back would list a task twice after a second reply. The task objects
    // themselves live on in questData_, so pointers held by cells still see the new state.
    sevenDayInfo_.clear();
    for (const Value& day : reply.array("dayTasks")) {
        for (const Dictionary& sent : day.array().records()) {
            if (const CarnivalTaskPtr task = takeTask(sent)) sevenDayInfo_[task->day].push_back(task);
        }
    }
    finalScore = reply.integer("finalScore");
    finalStatus = reply.integer("finalStatus");
    finalReward = readRewards(getRewardTable(reply.text("finalReward")));
    regDay = std::max(reply.integer("regDay"), 0);
    const double left = secondsOf(reply["leftTime"]);
    // The remaining seconds become a fixed end: at world time 1000 with 600 left it is 1600. It
    // must be set before setIsOldAccount, since the icon reads it there to decide whether to build
    // itself.
    m_activeTime = getWorldTime() + left;
    setIsOldAccount(left <= 0);
    // The wish to open is cleared as it is read, so later replies don't open the screen again.
    if (std::exchange(openPopupView_, false)) openCarnvialView();
}

// Changes known tasks in place and adds none to the lists per day; those grow only in praseData.
// However many tasks became claimable, one notification goes out, after the final score and status
// are stored.
void NewUserQuestController::parsePushTask(const Dictionary& push) {
    bool someClaimable = false;
    for (const Dictionary& sent : push.array("updateTasks").records()) {
        const CarnivalTaskPtr task = takeTask(sent);
        if (task && task->state == CarnivalTask::Complete) someClaimable = true;
    }
    finalScore = push.integer("finalScore");
    finalStatus = push.integer("finalStatus");
    if (someClaimable) CCSafeNotificationCenter::postNotification(MSG_carnival_data);
}

void NewUserQuestController::parseBegin() {
    begin = true;
    sendGetQuestData();
}

void NewUserQuestController::sendGetQuestData() {
    if (isFunOpenByKey("Novice_Carnival") && begin) std::make_shared<CmdNewUserQuestData>()->send();
}

void NewUserQuestController::updateTask(const std::string& id, int state) {
    const auto* known = findIn(questData(), id);
    if (!known) return;
    (*known)->state = state;
    CCSafeNotificationCenter::postNotification(MSG_carnival_data);
}

int NewUserQuestController::getTaskState(const std::string& id) {
    const auto* known = findIn(questData(), id);
    return known ? (*known)->state : CarnivalTask::Unknown;
}

std::vector<CarnivalTaskPtr> NewUserQuestController::getTasksOfDay(int day) const {
    const auto* found = findIn(sevenDayInfo_, day);
    if (!found) return {};
    // A copy, so that sorting leaves the stored list in the order of the server's reply.
    std::vector<CarnivalTaskPtr> tasks = *found;
    const auto key = [](const CarnivalTaskPtr& task) {
        // Complete gives -2, Begun -1, Untouched 0 and Claimed 1; order decides within a state. A
        // complete task of order 9 has the key (-2, 9) and so comes before a begun one of order 1
        // with (-1, 1).
        return std::pair(task->state >= CarnivalTask::Claimed ? 1 : -task->state, task->order);
    };
    std::stable_sort(tasks.begin(), tasks.end(),
                     [&](const CarnivalTaskPtr& a, const CarnivalTaskPtr& b) { return key(a) < key(b); });
    return tasks;
}

int NewUserQuestController::getRewardQuestCount(int day) const {
    const std::vector<CarnivalTaskPtr> tasks = getTasksOfDay(day);
    return static_cast<int>(std::count_if(
        tasks.begin(), tasks.end(), [](const CarnivalTaskPtr& task) { return task->state == CarnivalTask::Complete; }));
}

int NewUserQuestController::getRewardQuestCount() const {
    return static_cast<int>(std::count_if(questData_.begin(), questData_.end(), [](const auto& task) {
        return task.second->state == CarnivalTask::Complete;
    }));
}

void NewUserQuestController::setIsOldAccount(bool isOld) {
    isOldAccount_ = isOld;
    if (const auto icon = findHudIcon<CarnivalIcon>()) icon->showCarnivalNode(!isOld);
}

bool NewUserQuestController::isOpen() const {
    // Before the first answer isOldAccount_ is empty, and the carnival then counts as open.
    return isFunOpenByKey("Novice_Carnival") && !isOldAccount_.value_or(false);
}

void NewUserQuestController::openView() {
    // Works out the day from the time left: with 5.5 days to go, floor gives 5 and today is 2. If
    // regDay is still 1 the tasks are out of date, so new data is asked for and praseData opens
    // the screen. While m_activeTime is 0 the result is huge, which leads to the same request.
    const double today = kLastDay - std::floor((m_activeTime - getWorldTime()) / SEC_OF_DAY);
    if (today <= regDay) return openCarnvialView();
    openPopupView_ = true;
    sendGetQuestData();
}

void NewUserQuestController::openCarnvialView() const {
    postEventLog("NewPlayerCarnivalOpenView", {{"day", regDay}});
    openFull("NewUserQuestView");
}

void NewUserQuestController::Trigger(int event) {
    if (isOpen()) std::make_shared<CmdNewUserQuestTrigger>(event)->send();
}

Array NewUserQuestController::getRewardTable(const std::string& rewards) {
    Array items;
    for (const auto& parts : splitRows(rewards, "|", ",")) {
        // From "goods,200201,5|goods,200100" one item remains, as the second entry has only two
        // parts.
        if (parts.size() < 3 || parts[0] != "goods") continue;
        items.add(
            Dictionary{{"type", std::to_string(R_GOODS)}, {"value", Dictionary{{"id", parts[1]}, {"num", parts[2]}}}});
    }
    return items;
}
