// The addresses with which the host logs in on the tournament's battlefield, and at home again.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/HostObject.h"
#include "local/LocalHost.h"

namespace {

std::string stored(const char* key) { return HostRef::named("KeyValueStore").call<std::string>("get", key); }

// A login answer in which only the address and the player vary, so that either can be left empty.
Dictionary answer(const char* ip, const char* uid) {
    return {{"serverInfo", Dictionary{{"ip", ip}, {"zone", "dragon-field"}, {"port", "9000"}}}, {"uid", uid}};
}

// Entering a battle overwrites the stored login and keeps the former address under
// original_account_ip. Incomplete answers must change nothing.
TEST(BattleServerTest, HomeIsFoundAgainAfterSeveralBattles) {
    findData();
    Game::getInstance().start({}, true);
    const std::string home = stored("account_ip");
    // With half an address nobody could log in again.
    DragonWorldCupManager::enterDragonBattleWorld(answer("field.local", ""));
    DragonWorldCupManager::leaveDragonBattle(answer("", "8"));
    DragonWorldCupManager::enterDragonBattleWorld({});
    EXPECT_EQ(stored("account_ip"), home);

    DragonWorldCupManager::enterDragonBattleWorld(answer("field.local", "8"));
    EXPECT_EQ(stored("account_ip"), "field.local");
    EXPECT_EQ(stored("account_port"), "9000");
    EXPECT_EQ(stored("game_uid"), "8");
    EXPECT_EQ(stored("original_account_ip"), home);
    // The login on the battlefield takes place over time, so its result is asked for after a
    // second.
    Game::getInstance().wait(1);
    EXPECT_TRUE(DragonWorldCupManager::isDragonGlobalServer());

    // A second battle without going home in between. The address kept must still be home, not
    // field.local, which is the current one by now.
    DragonWorldCupManager::enterDragonBattleWorld(answer("other.local", "9"));
    EXPECT_EQ(stored("account_ip"), "other.local");
    EXPECT_EQ(stored("original_account_ip"), home);
    // The host is shared with other tests and must not go on running.
    LocalHost::getInstance().stop();
}

}  // namespace
