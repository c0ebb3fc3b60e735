// Host events, pushes and login steps of quests, chapters, daily tasks and the carnival.
#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/command/DailyTaskCommands.h"
#include "game/controller/ChapterController.h"
#include "game/controller/DailyTaskController.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"

namespace {

// The guide hears of "UI_chapter" before the chapter view opens.
void openChapterAni() {
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "UI_chapter");
    chapters().openChapterView();
}

// Looks the chapter up by its index and falls back to `m_base` where nothing is known of it. If
// that is empty too, no dialog opens, so an index out of range ends here quietly.
void openStory(const Dictionary& data) {
    const int index = data.integer("index");
    const Dictionary known = ChapterController::getCHapterData(index),
                     chapter = known.empty() ? chapters().m_base : known;
    if (!chapter.empty()) openDialog("ChapterStoryView", {chapter.text("id"), index});
}

// Answers by posting, not through the event's data. Before the controller's `init` is set nothing
// is posted at all; after that a missing index goes out as 0.
void postChapterIndex() {
    if (chapters().init) ChapterController::postChapterId(chapters().index.value_or(0));
}

const EventRows events{
    {"open_QuestMainView",
     [](const Value&, std::string_view) {
         openFull("QuestMainView", {},
                  {.needLayout = true, .useAnimation = false, .openAnimation = false, .isHD = true});
     }},
    {"funNoFinishIconFlag", withData<[](Dictionary data) { data.set("ret", dailyTasks().getNoFinishIconFlag()); }>},
    {"getDailyTaskNode", withData<[](Dictionary data) {
         // The key "dailytask" is set only if the page could be created, so whoever asks has to
         // check for it.
         if (const NodePtr page = Screens::getInstance().create("DailyTaskView")) data.set("dailytask", page);
     }>},
    {"open_DailyTaskView", ignoringData<[] { std::make_shared<OpenDailyTaskCommand>()->send(); }>},
    {"open_DailyTaskCommand", ignoringData<[] {}>},
    {"open_LuaChapterAni", ignoringData<openChapterAni>},
    {"open_ChapterStoryView", withData<openStory>},
    {"getChapterIndex", ignoringData<postChapterIndex>},
    {"send_NewUserTigger", ignoringData<[] {
         constexpr int kChapterSeen = 2200;
         carnival().Trigger(kChapterSeen);
     }>},
};

// The story and carnival updates hand the push's data to their controllers. A begun carnival needs
// none of it, and a finished daily task only brings up a hint; the state of `dailyTasks()` isn't
// touched here.
const PushRows pushes{
    {"push.story.task.complete", withData<[](const Dictionary& data) { chapters().parsePushTask(data); }>},
    {"push.carnival.update", withData<[](const Dictionary& data) { carnival().parsePushTask(data); }>},
    {"push.carnival.begin", ignoringData<[] { carnival().parseBegin(); }>},
    {"push.daily.task.complete", ignoringData<[] { CCCommonUtilsForLua::flyHint(getLang("167558")); }>},
};

// The carnival is filled from the login data itself, while the chapters ignore that data and
// request their list separately.
const LoginRows steps{
    {LoginStep::Carnival, [](const Dictionary& login) { carnival().initData(login); }},
    {LoginStep::Chapters, [](const Dictionary&) { chapters().sendGetChapterList(); }},
};

}  // namespace
