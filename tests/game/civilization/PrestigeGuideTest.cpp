// The tutorial's steps on the prestige screen: the tap that a step waited for is told, and opens nothing.
#include <algorithm>

#include "CommonLib/Screens.h"
#include "CommonLib/global_func.h"
#include "client/Stage.h"
#include "game/civilization/CivilizationNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupViewController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class PrestigeGuideTest : public LocalHostTest {
protected:
    PrestigeGuideTest() { start(true); }

    auto told(const std::string& step) {
        const auto now = said();
        return std::count_if(now.begin(), now.end(), [&](const std::string& line) {
            return line.find("guide_index_change") != line.npos && line.find(step) != line.npos;
        });
    }
};

TEST_F(PrestigeGuideTest, AStepIsTold) {
    const NodePtr screen = openScreen(*Screens::getInstance().find("CivilizationView"), {});
    CCSafeNotificationCenter::postNotification(kCivilizationInfo, Dictionary{{"prestiges", Array()}});
    wait(1);
    for (const std::string step : {"Civilization_guide1", "Civilization_guide4"}) {
        const Node* node = getGuideNodeByKey(step);
        ASSERT_TRUE(node) << step;
        said();
        tapMiddleOf(*node);
        EXPECT_EQ(told(step), 1);
        EXPECT_EQ(PopupViewController::getCurrentPopupView(), screen);
        tapMiddleOf(*node);
        // The card goes on to tell of taps on it.
        EXPECT_EQ(told(step), step == "Civilization_guide1" ? 1 : 0);
    }
}

}  // namespace
