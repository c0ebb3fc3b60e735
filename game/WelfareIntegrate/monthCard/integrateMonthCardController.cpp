// The welfare center's page of the monthly cards.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "host/CCLoadSprite.h"

namespace {

// Lists the MonthCardView screen in the welfare center at all times, and counts the card groups
// with a reward waiting. It stores nothing: the groups are fetched anew for each count, and
// Screens builds the view to the size given.
class integrateMonthCardController : public WelfarePage {
public:
    bool checkOpen() const override { return true; }
    /// The cards that still pay today.
    int getTipsCount() const override {
        const auto groups = monthCards().getGroupMonthCardList();
        // A group counts only if it can pay and hasn't been accepted. Of three groups, one ready,
        // one accepted and one that can't pay, the count is 1.
        return static_cast<int>(std::count_if(groups.begin(), groups.end(), [](const MonthCardGroup& group) {
            return group.canReward && !group.mAccepted;
        }));
    }
    NodePtr getObjIcon() const override { return CCLoadSprite::createSprite("monthcard_icon.png"); }
    std::string getObjName() const override { return getLang("101281"); }
    NodePtr createView(Size size) const override {
        postEventLog("ShowntegrateMonthCardView");
        // The size travels as an Array of width and height, the form in which Screens takes
        // arguments for a view.
        return Screens::getInstance().create("MonthCardView", {Array{size.width, size.height}});
    }
};

const WelfarePageRow row("integrateMonthCard", [] { return std::make_shared<integrateMonthCardController>(); });

}  // namespace
