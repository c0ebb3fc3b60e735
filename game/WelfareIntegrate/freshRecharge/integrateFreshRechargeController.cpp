// The page of the newcomers' recharge in the welfare center.
#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"

namespace {

class integrateFreshRechargeController : public WelfarePage {
public:
    bool checkOpen() const override {
        return GlobalData::bFreshRechargeOpen() && GlobalData::bFreshRechargeEndTime() > GlobalData::getTimeStamp();
    }
    int getTipsCount() const override {
        // The host writes the count into the question.
        const Dictionary question{{"name", "FreshRechargeCount"}};
        LuaController::openPopViewInLua(question);
        return question.integer("count");
    }
    NodePtr getObjIcon() const override {
        constexpr int kSheets = 513;
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        return CCLoadSprite::createSprite("nn_icon_leijichongzhi.png");
    }
    std::string getObjName() const override { return getLang("9701439"); }
    NodePtr createView(Size size) const override {
        postEventLog("ShowintegrateFreshRechargeView");
        NodePtr view = Node::create();
        view->setContentSize(size);
        LuaController::openPopViewInLua(
            {{"name", "FreshRechargeNode"}, {"height", numberText(size.height)}, {"node", view}});
        return view;
    }
};

const WelfarePageRow row("integrateFreshRecharge", [] { return std::make_shared<integrateFreshRechargeController>(); });

}  // namespace
