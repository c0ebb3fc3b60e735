// The day's tasks and the points that they earn.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/DailyTaskNotifications.h"
#include "game/utility/RecordList.h"
#include "host/DailyActiveController.h"

namespace {

// The page is given the function tasks and not finished rows, so the points and the progress are
// read from the controller at the moment it is called.
class DailyActiveView : public RecordPage {
public:
    static NodePtr create() {
        return build<DailyActiveView>(getLang("daily_tasks"), tasks, getLang("daily_tasks_none"), {DAILYQEUST_INIT});
    }

private:
    static Rows tasks() {
        const Array ids = DailyActiveController::getSortItemArr();
        // Without tasks the points row is left out too. Otherwise the list would hold one row and
        // not count as empty.
        if (ids.empty()) return {};
        // With 30 of 100 points earned the first row reads "30/100", ahead of the tasks.
        Rows rows{{getLang("daily_points"), std::to_string(DailyActiveController::getActivePoints()) + "/" +
                                                std::to_string(DailyActiveController::getTotalPoint())}};
        for (const Value& id : ids) {
            const HostRef task = DailyActiveController::task(id);
            // An id that has no task behind it is passed over, so there can be fewer task rows
            // than ids.
            if (!task) continue;
            rows.push_back({task.get<std::string>("name"),
                            getLang("daily_task_progress", task.get<int>("times"), task.get<int>("totalTimes"),
                                    task.get<int>("point"))});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"DailyActiveView", creates<&DailyActiveView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
