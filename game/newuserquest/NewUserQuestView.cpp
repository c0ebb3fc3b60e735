// The tasks of the carnival, day by day.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "game/utility/RecordList.h"
#include "game/utility/navigation.h"

namespace {

class NewUserQuestView : public RecordPage {
public:
    static NodePtr create() {
        return build<NewUserQuestView>(getLang("carnival"), tasks, getLang("carnival_no_tasks"), {MSG_carnival_data});
    }

private:
    static Rows tasks() {
        constexpr int kClaimable = 2, kClaimed = 3;
        std::vector<Dictionary> quests;
        for (const auto& [id, quest] : NewUserQuestController::getInstance().quests()) quests.push_back(quest);
        std::stable_sort(quests.begin(), quests.end(),
                         [](const Dictionary& a, const Dictionary& b) { return a.number("day") < b.number("day"); });
        Rows rows;
        for (const Dictionary& quest : quests) {
            const int state = quest.integer("state");
            const std::string progress = state == kClaimed ? getLang("task_claimed")
                                         : state == kClaimable
                                             ? getLang("task_complete")
                                             : quest.text("curProgress", "0") + "/" + quest.text("value");
            RecordRow row{
                getLang(quest.text("dialog"), quest.text("value"), quest.text("curProgress", "0"), quest.text("value")),
                getLang("carnival_day", quest.text("day")) + "   " + progress};
            if (state < kClaimable && !quest.text("gotype").empty()) {
                row.button = getLang("task_go");
                row.press = [quest] { jumpToTarget(quest["gotype"], quest["go1"]); };
            }
            rows.push_back(std::move(row));
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"NewUserQuestView", creates<&NewUserQuestView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
