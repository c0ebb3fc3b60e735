#include "game/controller/ChapterController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/controller/ChapterNotifications.h"
#include "game/controller/UiCompoentControoller.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

namespace {

/// How far a task is.
enum TaskState { kOpen, kComplete, kClaimed };

}  // namespace

void ChapterController::sendGetChapterList() {
    if (!isFunOpenByKey("story_guile_open")) return;
    request("story.task.info", {}, [this](const Dictionary& reply) { praseData(reply); });
}

void ChapterController::praseData(const Dictionary& reply) {
    init = true;
    index = reply.has("section") ? std::optional(reply.integer("section")) : std::nullopt;
    if (const Dictionary chapter = getCHapterData(index.value_or(0)); !chapter.empty()) m_base = chapter;
    if (!reply.has("storyTaskList")) return;
    constexpr int kWholeChapter = 1;
    task_list.clear();
    const Array tasks = reply.array("storyTaskList");
    for (const Value& task : tasks) {
        if (task.dictionary().integer("type") != kWholeChapter) task_list.push_back(task.dictionary());
    }
    setIsOldAccount(tasks.empty());
    if (!tasks.empty()) CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
}

void ChapterController::setIsOldAccount(bool isOld) {
    isOldAccount_ = isOld;
    if (const auto layer = UiCompoentControoller::getInstance().getCompoentLayer()) layer->refreshChapgerNode(!isOld);
}

bool ChapterController::isChapterOpen() const {
    return isFunOpenByKey("story_guile_open") && !isOldAccount_;
}

ChapterController::Progress ChapterController::getProgress() const {
    const auto done = std::count_if(task_list.begin(), task_list.end(),
                                    [](const Dictionary& task) { return task.integer("state") >= kComplete; });
    return {static_cast<int>(done), static_cast<int>(task_list.size())};
}

bool ChapterController::hasRewardTask() const {
    const auto isIn = [](TaskState state) {
        return [state](const Dictionary& task) { return task.integer("state") == state; };
    };
    return std::any_of(task_list.begin(), task_list.end(), isIn(kComplete)) ||
           std::none_of(task_list.begin(), task_list.end(), isIn(kOpen));
}

void ChapterController::parsePushTask(const Dictionary& push) {
    constexpr int kHintSheets = 504;
    if (push.integer("state") != kComplete) return;
    const std::string id = push.text("id");
    for (Dictionary& task : task_list) {
        if (task.text("id") == id) task.set("state", static_cast<int>(kComplete));
    }
    CCSafeNotificationCenter::postNotification(MSG_GET_TASK_INFO);
    if (CCCommonUtilsForLua::getPropById(id, "tip") != "1") return;
    CCLoadSprite::doResourceByCommonIndex(kHintSheets, true);
    const std::string name =
        getLang(CCCommonUtilsForLua::getPropById(id, "name"), CCCommonUtilsForLua::getPropById(id, "target"));
    CCCommonUtilsForLua::flyHint("chapter_icon.png", "", getLang("107517") + "[" + name + "]", 2, 0, true);
}

void ChapterController::openChapterView() {
    openDialog("ChapterView");
}

Dictionary ChapterController::getCHapterData(int index) {
    for (const auto& [id, row] : getGroupByKey("story_group_setting")) {
        const Dictionary chapter = row.dictionary();
        if (chapter.has("group") && chapter.integer("group") == index) return chapter;
    }
    return {};
}
