// The timed reward's page in the welfare center.
#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"
#include "host/LuaController.h"
#include "host/PortActController.h"

namespace {

// Lists the timed reward in the welfare center, with one tip when it is due, and leaves the
// drawing to the host. The controller keeps no state: it compares PortActController's data with
// the clock at each count, and refreshTipCount passes the result to the center under kKey.
constexpr char kKey[] = "integrateRewardShow";

class TimeRwdShowController : public WelfarePage {
public:
    bool checkOpen() const override { return true; }
    int getTipsCount() const override {
        // Despite its name, getRemainTimes is compared with the current time as a moment, not a
        // duration: 1000 is due at time 1000 and not at 999. Without reward info there is no tip,
        // whatever the time.
        return !PortActController::getRewardInfo().empty() && PortActController::getRemainTimes() <= getTimeStamp() ? 1
                                                                                                                    : 0;
    }
    void refreshTipCount() const override {
        WelfareIntegrateMainController::setCellCurrentTipCount(kKey, getTipsCount());
    }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("time_rwd_showicon.png"); }
    std::string getObjName() const override { return getLang("133104"); }
    NodePtr createView(Size size) const override {
        postEventLog("ShowintegrateTimeRwdShowView");
        const NodePtr view = Node::create(), node = Node::create();
        view->setContentSize(size);
        node->setContentSize(size);
        // The outer node goes to the center and the inner one to the host. They are joined before
        // the host is called, so its drawing lands inside the page.
        view->addChild(node);
        LuaController::openPopViewInLua({{"name", "TimeRwdShowView"}, {"node", node}});
        return view;
    }
};

const WelfarePageRow row(kKey, [] { return std::make_shared<TimeRwdShowController>(); });

}  // namespace
