// The neutral land's map and marches stand apart from those at home, and its buff counts there alone.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "host/PlayerInfo.h"
#include "host/WorldController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

constexpr int kMarchSpeed = 3005;
// Tile indexes count from 1 in rows of 1201, so column 590 of row 590 is 1 + 590 + 708590 =
// 709181.
constexpr int kMiracle = 1 + 590 + 590 * 1201;

WorldCityType kindAt(int tile) { return WorldController::getCityInfoByIndex(tile).cityType(); }
double speed() { return GlobalData::getEffectValueByNum(kMarchSpeed); }

TEST(NeutralLandTest, HomeStandsAsideWhileThePlayerIsThere) {
    findData();
    LocalHost& host = LocalHost::getInstance();
    Game::getInstance().start({}, true);
    const double before = speed();
    const Dictionary world = host.object("WorldController")->data;
    const std::size_t tiles = world.dictionary("tiles").size();
    EXPECT_EQ(kindAt(kMiracle), WorldCityType::Throne);
    // A march at home is needed here, or the zero after the change of server would prove nothing.
    EXPECT_GT(WorldController::getCurrentMarchCount(), 0);

    Game::getInstance().changeServer(host.server().ask("neutral.enter", {{"neutralServerId", 9003}}).dictionary());
    EXPECT_EQ(kindAt(kMiracle), WorldCityType::KingdomMiracle);
    EXPECT_EQ(WorldController::getCurrentMarchCount(), 0);
    EXPECT_EQ(GlobalData::playerInfo().homeServerId(), 12);
    EXPECT_TRUE(WorldController::isInSelfServer(9003));
    // The land itself, and the tower that his alliance holds.
    EXPECT_EQ(speed(), before + 20 + 5);
    // This answer is read for its error code and not handed to changeServer, so the player is
    // still in 9003 when he leaves.
    EXPECT_EQ(host.server().ask("neutral.enter", {{"neutralServerId", 9001}}).dictionary().text("errorCode"), "115869");

    Game::getInstance().changeServer(host.server().ask("neutral.leave", {}).dictionary());
    EXPECT_EQ(kindAt(kMiracle), WorldCityType::Throne);
    // The dictionary was taken before he left: it must still hold the home map, with as many tiles
    // as then.
    EXPECT_EQ(world.dictionary("tiles").size(), tiles);
    EXPECT_EQ(speed(), before);
    EXPECT_FALSE(GlobalData::playerInfo().isAwayFromHome());
    // There is no fixture here to stop the shared host.
    host.stop();
}

}  // namespace
