// The list of the events that have a page.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/ActivityController.h"
#include "game/utility/RecordList.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"

namespace {

std::string timeLeft(const ActivityObj& event) {
    return event ? getLang("event_time_left", format_time(std::max(0.0, event.endTime() - getWorldTime())))
                 : std::string();
}

class ActivityPageView : public RecordDialog {
public:
    /// Without a list it shows the host's pages; nothing when there are none.
    static NodePtr create(Array pages) {
        if (pages.empty()) pages = ActivityController::getSortedActivityPageIds();
        if (pages.empty()) return nullptr;
        return build<ActivityPageView>(getLang("180085"), [pages] { return list(pages); }, {});
    }

private:
    static Rows list(const Array& pages) {
        Rows rows;
        for (const Value& page : pages) {
            const std::string called = CCCommonUtilsForLua::getPropById(page, "call_activity");
            const std::string event = called.empty() ? page.text() : called;
            rows.push_back({CCCommonUtilsForLua::getNameById(page), timeLeft(ActivityController::getActObj(event)),
                            getLang("task_go"), [event] { ActivityController::shouActUIById(event); }});
        }
        return rows;
    }
};

/// One event by itself.
class ActivityViewPlus : public RecordDialog {
public:
    static NodePtr create(const std::string& id) {
        if (!ActivityController::isActivityOpen(id)) return nullptr;
        return build<ActivityViewPlus>(
            CCCommonUtilsForLua::getNameById(id),
            [id] {
                return Rows{{CCCommonUtilsForLua::getNameById(id), timeLeft(ActivityController::getActObj(id))}};
            },
            {});
    }
};

const ScreenRow screens[] = {
    {"ActivityPageView", creates<&ActivityPageView::create>},
    {"ActivityViewPlus", creates<&ActivityViewPlus::create>, {"57155"}},
};
const ScreenRows screenRows(screens);

}  // namespace
