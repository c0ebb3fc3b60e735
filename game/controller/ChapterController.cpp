/*
 * Keeps the current chapter's tasks and decides whether the chapters are shown at all. praseData
 * replaces the list from a server reply, updateTask later changes single states in it, and
 * listeners hear of changes through notifications. isOldAccount_ switches the chapters off, be it
 * for an empty list from the server or because endChapters was called. hasEnded_ and
 * rewardRefused_ let the end of the story and a refusal of the chapter's reward come in either
 * order.
 */
#include "game/controller/ChapterController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/chapter/ChapterEntry.h"
#include "game/command/ChapterCommands.h"
#include "game/controller/ChapterNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

namespace {

/// Servers write ids as numbers or as texts.
bool isTask(const Dictionary& task, const std::string& id) { return task.integer("id") == Value(id).integer(); }

double orderOf(const Dictionary& task) { return tonumber(fieldOf(task["id"], "order")); }

}  // namespace

void ChapterController::sendGetChapterList() {
    if (isFunOpenByKey("story_guile_open")) std::make_shared<ChapterRefreshCommand>()->send();
}

void ChapterController::praseData(const Dictionary& params) {
    constexpr int kWholeChapter = 1;
    init = true;
    index = params.has("section") ? std::optional(params.integer("section")) : std::nullopt;
    task_list.clear();
    const Array tasks = params.array("storyTaskList");
    if (tasks.empty()) {
        // A list that was sent empty marks an old account. A reply without the list says nothing
        // about that and leaves the flag alone.
        if (params.has("storyTaskList")) setIsOldAccount(true);
        return postChapterId(0);
    }
    setIsOldAccount(false);
    hasEnded_ = rewardRefused_ = false;
    // When the configuration has no row for the chapter, the previous row stays.
    if (const Dictionary chapter = getCHapterData(index.value_or(0)); !chapter.empty()) m_base = chapter;
    for (const Dictionary& task : tasks.records()) task_list.push_back(task);
    // Stable, so tasks of equal order stay as the server sent them.
    std::stable_sort(task_list.begin(), task_list.end(),
                     [](const Dictionary& a, const Dictionary& b) { return orderOf(a) < orderOf(b); });
    // The task for the whole chapter hands its id to m_base_taskid and leaves the list, so
    // getProgress does not count it.
    std::erase_if(task_list, [this](const Dictionary& task) {
        const bool isWhole = task.integer("type") == kWholeChapter;
        if (isWhole) m_base_taskid = task.text("id");
        return isWhole;
    });
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
    postChapterId(index.value_or(0));
    m_isNeedRefresh = false;
}

void ChapterController::postChapterId(int index) {
    CCSafeNotificationCenter::postNotification(MSG_GET_CHAPTERID, index);
    CCSafeNotificationCenter::postNotification(MSG_GET_CHAPTERID2, index);
}

void ChapterController::setIsOldAccount(bool isOld) {
    isOldAccount_ = isOld;
    refreshChapgerNode(!isOld);
}

bool ChapterController::isChapterOpen() const { return isFunOpenByKey("story_guile_open") && !isOldAccount_; }

void ChapterController::endChapters() {
    // The refusal came before the end of the story: the chapters stay open, so that the reward can
    // be claimed again.
    if (rewardRefused_) return;
    hasEnded_ = true;
    setIsOldAccount(true);
}

// claim sends under this text and isClaiming looks for it, so both must build it here or a waiting
// claim would go unnoticed.
static std::string claimOf(const std::string& taskId) { return "chapter task " + taskId; }

void ChapterController::claim(const std::string& taskId, bool isListed) {
    if (isClaiming(taskId)) return;
    // A new try wipes out the earlier refusal; otherwise endChapters would keep doing nothing.
    if (taskId == m_base_taskid) rewardRefused_ = false;
    std::make_shared<ChapterTaskGetRewardCommand>(taskId, isListed)->send({.about = claimOf(taskId)});
}

bool ChapterController::isClaiming(const std::string& taskId) { return isAwaited(claimOf(taskId)); }

void ChapterController::onClaimRefused(const std::string& taskId) {
    if (taskId == m_base_taskid) {
        rewardRefused_ = true;
        // The end came before the refusal, so it is taken back. The exchange clears the flag, and
        // a second refusal does not switch the chapters on again.
        if (std::exchange(hasEnded_, false)) setIsOldAccount(false);
    }
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

void ChapterController::updateTask(const std::string& taskId, int state) {
    for (Dictionary& task : task_list) {
        if (!taskId.empty() && isTask(task, taskId)) task.set("state", state);
    }
}

int ChapterController::getTaskState(const std::string& taskId) const {
    const auto found =
        std::find_if(task_list.begin(), task_list.end(), [&](const Dictionary& task) { return isTask(task, taskId); });
    return found == task_list.end() ? -1 : found->integer("state");
}

ChapterController::Progress ChapterController::getProgress() const {
    // Claimed tasks count as done, too: the states 0, 1, 2, 2 give 3 of 4.
    const auto done = std::count_if(task_list.begin(), task_list.end(),
                                    [](const Dictionary& task) { return task.integer("state") >= Complete; });
    return {static_cast<int>(done), static_cast<int>(task_list.size())};
}

bool ChapterController::hasRewardTask() const {
    const auto isIn = [](TaskState state) {
        return [state](const Dictionary& task) { return task.integer("state") == state; };
    };
    // The states 0 and 2 give false, 0 and 1 give true, and so do 2 and 2. An empty list also
    // gives true, since it has no open task.
    return std::any_of(task_list.begin(), task_list.end(), isIn(Complete)) ||
           std::none_of(task_list.begin(), task_list.end(), isIn(Open));
}

void ChapterController::parsePushTask(const Dictionary& push) {
    constexpr int kHintSheets = 504;
    // Pushes of other states are dropped; the list learns of those from elsewhere.
    if (push.integer("state") != Complete) return;
    const std::string id = push.text("id");
    updateTask(id, Complete);
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
    // The state is stored and announced by now; the rest is a hint for tasks whose row asks for
    // one.
    if (fieldOf(id, "tip") != "1") return;
    CCLoadSprite::doResourceByCommonIndex(kHintSheets, true);
    const std::string name = getLang(fieldOf(id, "name"), fieldOf(id, "target"));
    CCCommonUtilsForLua::flyHint("chapter_icon.png", "", getLang("107517") + "[" + name + "]", 2, 0, true);
}

void ChapterController::openChapterView() { openDialog("ChapterView"); }

Dictionary ChapterController::getFirstChapterData() {
    return getGroupByKey("story_group_setting").dictionary("2906900");
}

Dictionary ChapterController::getCHapterData(int index) {
    // A row without "group" is passed over even for index 0, which praseData asks for when the
    // reply names no section.
    for (const auto& [id, chapter] : getGroupByKey("story_group_setting").records()) {
        if (chapter.has("group") && chapter.integer("group") == index) return chapter;
    }
    return {};
}
