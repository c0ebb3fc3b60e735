#include "game/controller/ChapterController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"

ChapterController& ChapterController::getInstance() {
    static ChapterController controller;
    return controller;
}

void ChapterController::sendGetChapterList() {
    if (!isFunOpenByKey("story_guile_open")) return;
    request("story.task.info", {}, [this](const Dictionary& reply) { praseData(reply); });
}

void ChapterController::praseData(const Dictionary& reply) {
    init = true;
    index = reply.has("section") ? std::optional(reply.integer("section")) : std::nullopt;
    if (const Dictionary chapter = getCHapterData(index.value_or(0)); !chapter.empty()) m_base = chapter;
    task_list.clear();
    for (const Value& task : reply.array("storyTaskList")) task_list.push_back(task.dictionary());
    CCSafeNotificationCenter::postNotification("MSG_GET_TASK_INFO");
}

void ChapterController::parsePushTask(const Dictionary& push) {
    constexpr int kComplete = 1;
    constexpr int kHintSheets = 504;
    if (push.integer("state") != kComplete) return;
    const std::string id = push.text("id");
    for (Dictionary& task : task_list) {
        if (task.text("id") == id) task.set("state", kComplete);
    }
    CCSafeNotificationCenter::postNotification("MSG_GET_TASK_INFO");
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
