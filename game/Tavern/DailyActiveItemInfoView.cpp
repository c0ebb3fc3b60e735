// One of the day's tasks: what to do, how far the player is, and the way there.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DailyActiveItemInfoView_lua_ui.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonNodes.h"
#include "host/DailyActiveController.h"
#include "host/PopupViewController.h"

namespace {

// A snapshot: create reads the task once, and the texts don't follow later progress.
class DailyActiveItemInfoView : public PanelPopup {
public:
    static std::shared_ptr<DailyActiveItemInfoView> create(const std::string& taskId);
    void onGoClick();

    std::shared_ptr<DailyActiveItemInfoView_lua_ui> ui;

private:
    std::string id_;
};

const ScreenRows screens{{"DailyActiveItemInfoView", creates<&DailyActiveItemInfoView::create>, {"5000001"}}};

// desc2 chooses which numbers the text gets. With totalNum 10 and totalTimes 3, a value of 1
// passes 30 and 10, a value of 2 passes 10, and any other passes 3.
std::string goalOf(const DailyActiveTask& task) {
    enum Numbers { AllAndEach = 1, Each = 2 };
    if (task.desc2() == AllAndEach) return getLang(task.target(), task.totalNum() * task.totalTimes(), task.totalNum());
    return getLang(task.target(), task.desc2() == Each ? task.totalNum() : task.totalTimes());
}

std::shared_ptr<DailyActiveItemInfoView> DailyActiveItemInfoView::create(const std::string& taskId) {
    // To log in does this task: nothing leads there.
    constexpr std::string_view kWithoutPlace = "5000004";
    constexpr float kPicture = 240;
    const DailyActiveTask task = DailyActiveController::task(taskId);
    auto view = std::make_shared<DailyActiveItemInfoView>();
    // An unknown task gives no dialog, and is tested before a layout is built for it.
    if (!task || !DailyActiveItemInfoView_lua_ui::create(*view)) return nullptr;
    view->id_ = taskId;
    auto& ui = *view->ui;
    view->watchOutside(ui.m_touchNode, Closes::ReleasedOutside, kLessThan20);
    ui.m_titleTTF->setString(task.name());
    ui.m_descripTTF->setString(getLang(task.desc()));
    ui.m_infoTTF1->setString(goalOf(task));
    ui.m_infoTTF11->setString(getLang("133252", task.times(), task.totalTimes()));
    // Points are counted per time done: a task worth 5 that was done 2 of 3 times shows 10 and 15.
    ui.m_jinduTTF->setString(getLang("133253", task.point() * task.times(), task.point() * task.totalTimes()));
    ui.m_goBtn->setVisible(taskId != kWithoutPlace);
    ui.m_infoImg->setFrame(task.icon());
    CCCommonUtilsForLua::setSpriteMaxSize(ui.m_infoImg, kPicture, true);
    return view;
}

void DailyActiveItemInfoView::onGoClick() {
    // A copy, because removing all popups can destroy this dialog and id_ with it. After that call
    // no member may be used.
    const std::string task = id_;
    PopupViewController::removeAllPopupView();
    DailyActiveController::goActTarget(task);
}

}  // namespace
