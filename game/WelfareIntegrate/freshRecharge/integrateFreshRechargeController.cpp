// The welfare center's page of the newcomers' recharge, which the host draws.
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/WelfarePages.h"

namespace {

// Gives the host an empty node to draw the recharge page in, and keeps the page's tip count
// current around it. The view remembers the recharge total it last saw: while shown it passes the
// host's messages on as tips, and on entering it compares totals to catch what it missed. The
// controller opens the page by the host's switch and end time and asks the host for the count.
constexpr char kKey[] = "integrateFreshRecharge";

void tellTips() { tellWelfareTips(kKey); }

class integrateFreshRechargeView : public Node {
public:
    static NodePtr create(Size size) {
        constexpr int kSheets = 101;
        const auto view = std::make_shared<integrateFreshRechargeView>();
        view->setContentSize(size);
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        // Noted at creation, so that the first onEnter tells the tips only if the total has moved
        // since then.
        view->total_ = freshRechargeTotal();
        postEventLog("ShowintegrateFreshRechargeView");
        const NodePtr node = Node::create();
        // The node joins the view before the host gets it, so whatever is drawn into it belongs to
        // this page.
        view->addChild(node);
        LuaController::openPopViewInLua(
            {{"name", "FreshRechargeNode"}, {"height", numberText(size.height)}, {"node", node}});
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, {MSG_FRESH_RECHARGE_TOTAL_CHANGED, FRESH_RECHARGE_REWARD_END},
                                          [] { tellTips(); });
        // The total may have changed while this page wasn't shown and heard no messages.
        if (const double total = freshRechargeTotal(); std::exchange(total_, total) != total) tellTips();
    }

private:
    // The total at creation or at the last onEnter. The exchange there stores the new value and
    // returns the old one for the comparison, so one change is told once.
    double total_ = 0;
};

class integrateFreshRechargeController : public WelfarePage {
public:
    bool checkOpen() const override {
        // Both must hold, and the end is exclusive: at the very second of the end time the page is
        // closed.
        return GlobalData::bFreshRechargeOpen() && GlobalData::bFreshRechargeEndTime() > getTimeStamp();
    }
    int getTipsCount() const override {
        // The host writes the count into the question.
        const Dictionary question{{"name", "FreshRechargeCount"}};
        // The count is read right after this call, so the host has to answer before the call
        // returns.
        LuaController::openPopViewInLua(question);
        return question.integer("count");
    }
    NodePtr getObjIcon() const override {
        constexpr int kSheets = 513;
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        return CCLoadSprite::createSprite("nn_icon_leijichongzhi.png");
    }
    std::string getObjName() const override { return getLang("9701439"); }
    NodePtr createView(Size size) const override { return integrateFreshRechargeView::create(size); }
};

const WelfarePageRow row(kKey, [] { return std::make_shared<integrateFreshRechargeController>(); });

}  // namespace
