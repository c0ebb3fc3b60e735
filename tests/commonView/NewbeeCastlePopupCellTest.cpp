/*
 * Sends touches straight to one reward row of a started game and writes down, as + and -, when the
 * row asks for its tip to be shown and hidden.
 */
#include <gtest/gtest.h>

#include "client/Game.h"
#include "commonView/NewbeeCastlePopupCell.h"
#include "engine/Files.h"
#include "local/LocalHost.h"

TEST(CastleRewardRow, ShowsItsTipWhileAFingerRests) {
    files::setDataPath("data");
    Game::getInstance().start({}, true);
    const auto cell = NewbeeCastlePopupCell::create();
    LocalHost::getInstance().hudLayer()->addChild(cell);
    std::string tips;
    NewbeeCastlePopupCell::Row row{{R_GOODS, 200021, 2}, {}, cell.get()};
    cell->refreshCell(row);
    EXPECT_FALSE(cell->onTouchBegan(40, 40)) << "nobody shows a tip";
    row.touchFunc = [&](bool shows, const NewbeeCastlePopupCell::Row&, Vec2) { tips += shows ? '+' : '-'; };
    cell->refreshCell(row);
    EXPECT_FALSE(cell->onTouchBegan(40, 400));
    ASSERT_TRUE(cell->onTouchBegan(40, 40));
    // (50, 50) is 14.1 units from where the finger came down, and the tip stays. (55, 40) is 15
    // away and hides it, so the end of the touch has nothing left to hide.
    cell->onTouchMoved(50, 50);
    EXPECT_EQ(tips, "+");
    cell->onTouchMoved(55, 40);
    cell->onTouchEnded(55, 40);
    EXPECT_EQ(tips, "+-");
    LocalHost::getInstance().stop();
}
