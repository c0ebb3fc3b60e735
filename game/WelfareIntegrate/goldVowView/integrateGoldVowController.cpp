// The welfare center's page of the fountain of gold.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"

namespace {

// Lists the GoldVowView screen in the welfare center while it is enabled and its data has a
// remainder above 0. The page holds no state of its own: it reads goldVow() at each question and
// has Screens build the view by name.
class integrateGoldVowController : public WelfarePage {
public:
    bool checkOpen() const override { return goldVow().checkEnableState() && getTipsCount() > 0; }
    // Missing data counts as 0, which also keeps checkOpen false until the data is there.
    int getTipsCount() const override { return goldVow().getDataInfo() ? goldVow().getDataInfo()->remain : 0; }
    NodePtr getObjIcon() const override {
        CCLoadSprite::loadDynamicResourceByName("manual");
        // Falls back to the monthly card's icon when the sheet has no such frame.
        const bool hasIcon = CCLoadSprite::getSF("integrateGrowthFund.png");
        return CCLoadSprite::createSprite(hasIcon ? "integrateGrowthFund.png" : "monthcard_icon.png");
    }
    std::string getObjName() const override { return getLang("9401189"); }
    NodePtr createView(Size size) const override {
        return Screens::getInstance().create("GoldVowView", {Array{size.width, size.height}});
    }
};

const WelfarePageRow row("integrateGoldVow", [] { return std::make_shared<integrateGoldVowController>(); });

}  // namespace
