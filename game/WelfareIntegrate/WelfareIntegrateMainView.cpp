// The welfare center: its open pages, and what waits on each.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/RecordList.h"
#include "game/utility/gameConst.h"
#include "host/Notifications.h"

namespace {

class WelfareIntegrateMainView : public RecordPage {
public:
    static NodePtr create() {
        postEventLog("ShowWelfareIntegrateMainView");
        return build<WelfareIntegrateMainView>(getLang("900085"), pages, {}, {MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY});
    }

private:
    static Rows pages() {
        auto open = WelfareIntegrateMainController::getAvailableCtrlTbl();
        std::stable_sort(open.begin(), open.end(), [](const auto& a, const auto& b) {
            return WelfareIntegrateMainController::placeOf(a.key) < WelfareIntegrateMainController::placeOf(b.key);
        });
        Rows rows;
        for (const auto& page : open) {
            const int waiting = page.ctrl->getTipsCount();
            WelfareIntegrateMainController::setCellCurrentTipCount(page.index, waiting);
            rows.push_back({page.ctrl->getObjName(),
                            waiting > 0 ? getLang("welfare_waiting", waiting) : getLang("welfare_nothing")});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"WelfareIntegrateMainView", creates<&WelfareIntegrateMainView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
