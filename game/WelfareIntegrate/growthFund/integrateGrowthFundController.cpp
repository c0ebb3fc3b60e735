// The welfare center's page of the growth fund.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"
#include "host/FunBuildController.h"

namespace {

// Lists the GrowthFundView screen in the welfare center and counts the fund's levels that can be
// claimed. The count weighs the fund's current data against a castle level read once, when the
// controller is made.
class integrateGrowthFundController : public WelfarePage {
public:
    bool checkOpen() const override { return GrowthFundController::getSwitchKey() && growthFund().getDataInfo(); }
    int getTipsCount() const override {
        const auto& fund = growthFund().getDataInfo();
        // getTipsCount can't rely on checkOpen having been asked first, so it tests for missing
        // data itself.
        if (!fund) return 0;
        // canClaim is asked for each level with the stored castle_, so a castle upgraded later
        // affects the count only once a new controller is made.
        return static_cast<int>(std::count_if(fund->confArr.begin(), fund->confArr.end(),
                                              [&](const auto& level) { return fund->canClaim(level, castle_); }));
    }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("nn_icon_chengzhangjijin.png"); }
    std::string getObjName() const override { return getLang("9701391"); }
    NodePtr createView(Size size) const override {
        constexpr int kSheets = 101;
        // The sheets are requested before the screen is built.
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        postEventLog("ShowintegrateGrowthFundView");
        return Screens::getInstance().create("GrowthFundView", {Array{size.width, size.height}});
    }

private:
    /// When the center listed its pages.
    const int castle_ = FunBuildController::getMainCityLv();
};

const WelfarePageRow row("integrateGrowthFundView", [] { return std::make_shared<integrateGrowthFundController>(); });

}  // namespace
