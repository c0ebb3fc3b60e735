// The addresses with which the host logs in: on the tournament's battlefield, at home again, and at the next start.
#include <gtest/gtest.h>

#include <filesystem>

#include "client/Game.h"
#include "engine/Files.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/GameRestart.h"
#include "host/HostObject.h"
#include "host/KeyValueStore.h"
#include "host/LogController.h"
#include "host/PlayerInfo.h"
#include "local/LocalHost.h"

namespace {

// Asks through the host's named object instead of the C++ class, and so sees what the host would
// read when it logs in.
std::string stored(const char* key) { return HostRef::named("KeyValueStore").call<std::string>("get", key); }

// An empty ip or uid makes the half answers that must not be acted upon.
Dictionary answer(const char* ip, const char* uid) {
    return {{"serverInfo", Dictionary{{"ip", ip}, {"zone", "dragon-field"}, {"port", "9000"}}}, {"uid", uid}};
}

class BattleServerTest : public testing::Test {
protected:
    BattleServerTest() {
        findData();
        Game::getInstance().start({}, true);
    }
    /// The next test begins in the usual account.
    ~BattleServerTest() override {
        LocalHost::getInstance().stop();
        StoredValues::secrets().clear();
    }
};

TEST_F(BattleServerTest, KeysThatBelongTogetherAreWrittenTogether) {
    // Opens the file anew at each call, so it shows what is written and not what is held in
    // memory.
    const auto onDisk = [] { return StoredValues("secrets", true).getString("game_uid"); };
    // Put changes the value in memory at once but leaves the file alone until flush. Several keys
    // can thus be set before any of them reaches the disk.
    KeyValueStore::put("game_uid", "9");
    EXPECT_EQ(stored("game_uid"), "9");
    EXPECT_NE(onDisk(), "9");
    KeyValueStore::flush();
    EXPECT_EQ(onDisk(), "9");
}

TEST_F(BattleServerTest, HomeIsFoundAgainAfterSeveralBattles) {
    const std::string home = stored("account_ip");
    // With half an address nobody could log in again.
    DragonWorldCupManager::enterDragonBattleWorld(answer("field.local", ""));
    // Leaving is held to the same rule as entering: an address without an ip changes nothing, nor
    // does an empty answer.
    DragonWorldCupManager::leaveDragonBattle(answer("", "8"));
    DragonWorldCupManager::enterDragonBattleWorld({});
    EXPECT_EQ(stored("account_ip"), home);

    DragonWorldCupManager::enterDragonBattleWorld(answer("field.local", "8"));
    EXPECT_EQ(stored("account_ip"), "field.local");
    EXPECT_EQ(stored("account_port"), "9000");
    EXPECT_EQ(stored("game_uid"), "8");
    // The address in use before the battle is set aside under this key.
    EXPECT_EQ(stored("original_account_ip"), home);
    Game::getInstance().wait(1);
    EXPECT_TRUE(DragonWorldCupManager::isDragonGlobalServer());

    DragonWorldCupManager::enterDragonBattleWorld(answer("other.local", "9"));
    EXPECT_EQ(stored("account_ip"), "other.local");
    // The second battle overwrites the key with the address of the first, so it no longer names
    // home. The start below finds home all the same.
    EXPECT_EQ(stored("original_account_ip"), "field.local");
    Game::getInstance().wait(1);

    // The battle is over when the client is started again.
    Game::getInstance().start({}, true);
    EXPECT_EQ(stored("account_ip"), home);
    EXPECT_FALSE(DragonWorldCupManager::isDragonGlobalServer());
}

TEST_F(BattleServerTest, TheNextStartIsWhereTheLastGameEnded) {
    GameRestart::changeServerByInfo("", "stonemarch", 8088);
    Game::getInstance().wait(1);
    // The empty address was refused, so the player is still in kingdom 12.
    EXPECT_EQ(GlobalData::playerInfo().selfServerId(), 12) << "half an address";
    GameRestart::changeServerByInfo("stonemarch.local", "stonemarch", 8088);
    Game::getInstance().wait(1);
    EXPECT_EQ(GlobalData::playerInfo().selfServerId(), 15);
    EXPECT_EQ(GlobalData::playerInfo().name(), "Hearthkeeper");
    // Unlike a battlefield, a server changed to in this way is kept across a start.
    Game::getInstance().start({}, true);
    EXPECT_EQ(GlobalData::playerInfo().selfServerId(), 15);

    // Another account has its own kingdom and purse, and the first one keeps what it had.
    LocalHost::getInstance().set("GlobalData", {{"playerInfo.gold", 77}});
    LogController::beginConnect("700000002");
    Game::getInstance().wait(1);
    EXPECT_EQ(GlobalData::playerInfo().selfServerId(), 12);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 800);
    // Fetches the building's level from the host at each call, since the same question is put
    // after every change of account.
    const auto castle = [] {
        return HostRef::named("GlobalData").get<Dictionary>("imperialInfo").dictionary("400000000").integer("level");
    };
    EXPECT_EQ(castle(), 6);
    // Back in the first account, its gold, kingdom and castle are as they were left, not as the
    // second account had them.
    LogController::beginConnect("700000001");
    Game::getInstance().wait(1);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 77);
    EXPECT_EQ(GlobalData::playerInfo().selfServerId(), 15);
    EXPECT_EQ(castle(), 18);

    LogController::beginConnect("700000002");
    Game::getInstance().wait(1);
    // The account used last is the one that the next start opens.
    Game::getInstance().start({}, true);
    EXPECT_EQ(GlobalData::playerInfo().name(), "Second");
    const auto rights = std::filesystem::status(files::writablePath() + "/secrets").permissions();
    // Compared as a whole, so a right for the group or for others would fail as well as a missing
    // one.
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

}  // namespace
