// The tasks of the current story chapter.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/utility/RecordList.h"
#include "game/utility/navigation.h"
#include "host/CommonConfig.h"

namespace {

class ChapterView : public RecordDialog {
public:
    static NodePtr create() {
        const Dictionary& chapter = ChapterController::getInstance().getChapterBase();
        return build<ChapterView>(getLang(chapter.text("title")), tasks, getLang("chapter_no_tasks"),
                                  {MSG_GET_TASK_INFO});
    }

private:
    static Rows tasks() {
        constexpr const char* kStates[] = {"task_open", "task_complete", "task_claimed"};
        Rows rows;
        for (const Dictionary& task : ChapterController::getInstance().task_list) {
            const std::string id = task.text("id");
            const auto field = [&](const char* name) { return CCCommonUtilsForLua::getPropById(id, name); };
            const int state = task.integer("state");
            RecordRow row{getLang(field("name"), field("target")), getLang(kStates[state == 0   ? 0
                                                                                   : state == 1 ? 1
                                                                                                : 2])};
            if (state == 0 && !field("gotype").empty()) {
                row.button = getLang("task_go");
                row.press = [type = field("gotype"), target = field("go")] { jumpToTarget(type, target); };
            }
            rows.push_back(std::move(row));
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"ChapterView", creates<&ChapterView::create>}};
const ScreenRows screenRows(screens);

}  // namespace
