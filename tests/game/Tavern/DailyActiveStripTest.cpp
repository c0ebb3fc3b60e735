// The bar of the day's points stands between two boxes as the points do.
#include "game/Tavern/DailyActiveStrip.h"

#include "client/Members.h"
#include "tests/local/LocalHostFixture.h"

// The boxes stand at 20, 40 and 60 points.
TEST_F(LocalHostTest, EachPointMovesTheDaysBarAsFar) {
    Dictionary boxes;
    for (const int number : {1, 2, 3})
        boxes.set(std::to_string(number), Dictionary{{"state", 0}, {"point", number * 20}});
    host.set("DailyActiveController", {{"m_boxInfo", boxes}, {"getTotalPoint", 60}});
    const auto strip = DailyActiveStrip::create({640, 120});
    // Gives the bar's width at these points. The points before are set to the same number, so
    // there is no gain left to show.
    const auto widthAt = [&](int points) {
        host.set("DailyActiveController", {{"getActivePoints", points}, {"getPreActPoint", points}});
        strip->reloadData();
        return members::find(*strip, "m_progress")->getContentSize().width;
    };
    // One point past the first box sets the measure. Asking for more than 1 keeps a bar that
    // stands still from passing.
    const float step = widthAt(21) - widthAt(20);
    EXPECT_GT(step, 1);
    // 30 lies between two boxes, 39 steps onto the second, and 45 lies beyond it.
    for (const int points : {30, 39, 45}) EXPECT_NEAR(widthAt(points + 1) - widthAt(points), step, 0.01F) << points;
}
