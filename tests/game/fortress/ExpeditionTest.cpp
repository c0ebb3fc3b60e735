// The expedition among the running events.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/Files.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressController.h"
#include "host/GameClock.h"
#include "local/LocalHost.h"

namespace {

TEST(ExpeditionTest, FollowsWhatTheServerTellsOfItsEvent) {
    findData();
    Game::getInstance().start({}, true);
    const ActivityObj event = ActivityController::getActObj(FortressController::kActivity);
    const double end = getWorldTime() + 58;
    // The end is sent in milliseconds and read back in seconds. Only the event is given the new
    // state, and the expedition, which is told nothing itself, must show the same stage.
    event.call("parse", Dictionary{{"id", FortressController::kActivity}, {"state", 6}, {"endTime", end * 1000}});
    EXPECT_EQ(expedition().getCurStage(), 6);
    EXPECT_EQ(event.endTime(), end);
    LocalHost::getInstance().stop();
}

}  // namespace
