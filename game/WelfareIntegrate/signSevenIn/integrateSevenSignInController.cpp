// The welfare center's page of the daily sign-in, which the host draws.
#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/PortActController.h"
#include "host/WelfarePages.h"

namespace {

// Gives the host a node to draw the daily sign-in page in, once the data for it is ready. Creation
// either draws at once or leaves that to MSG_PORT_DATA_INIT, and both ways meet in initNode, which
// draws a single time. After that the view only passes the end of a login reward on to the welfare
// center's tips.
constexpr char kKey[] = "integrateSevenSignIn";

class integrateSevenSignInView : public Node {
public:
    static NodePtr create(Size size) {
        constexpr int kSheets = 101;
        const auto view = std::make_shared<integrateSevenSignInView>();
        view->setContentSize(size);
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        postEventLog("ShowIntegrateSevenSignInView");
        // False means that no request was started and no message need be awaited, so the page is
        // drawn now. Otherwise onEnter's observer draws it when the data comes.
        if (!startGetDailyRwdData()) view->initNode();
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_PORT_DATA_INIT, [this] { initNode(); });
        CCSafeNotificationCenter::observe(this, MSG_PORT_LOGIN_REWARD_END, [] { tellWelfareTips(kKey); });
    }

private:
    /// The host keeps what it has drawn current.
    void initNode() {
        // The data message can come again while the page is up, and a second node would be drawn
        // over the first. The children serve as the mark that drawing is done, so nothing else may
        // be added to this view earlier.
        if (!getChildren().empty()) return;
        constexpr float kHostHeight = 1052;
        const NodePtr node = Node::create();
        // Shifts the host's drawing by the difference from a height of 1052: a window 1136 high
        // puts the node at 84, one 960 high at -92.
        node->setPosition(0, Director::getInstance().getWinSize().height - kHostHeight);
        addChild(node);
        LuaController::openPopViewInLua({{"name", "DailyRwdNode"}, {"node", node}});
    }
};

class integrateSevenSignInController : public WelfarePage {
public:
    bool checkOpen() const override { return true; }
    // A value of 0 means that today's reward is still to be taken, and gives one tip.
    int getTipsCount() const override { return PortActController::m_isRdLoginDay() == 0 ? 1 : 0; }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("qiandao_icon.png"); }
    std::string getObjName() const override { return getLang("600000"); }
    NodePtr createView(Size size) const override { return integrateSevenSignInView::create(size); }
};

const WelfarePageRow row(kKey, [] { return std::make_shared<integrateSevenSignInController>(); });

}  // namespace
