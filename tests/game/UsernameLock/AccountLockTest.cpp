// The lock of the account at the next start of play.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/Files.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/GameRestart.h"
#include "host/Json.h"
#include "host/LogController.h"
#include "host/PopupViewController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"

namespace {

// Gives the account a lock with the password 2468 before the test begins. The game has started by
// then, so the lock first shows at a later start or login.
class AccountLockTest : public testing::Test {
protected:
    AccountLockTest() {
        findData();
        Game::getInstance().start({}, true);
        // The code has to be asked for first, as setting the password needs it.
        const Value sent = ask("sendVerifCode", {{"emailAddr", "rowan@hearth.example"}});
        EXPECT_FALSE(sent.dictionary().has("errorCode"));
        const Value set = ask("setPassword", {{"password1", "2468"},
                                              {"password2", "2468"},
                                              {"emailAddr", "rowan@hearth.example"},
                                              {"verifCode", "5408"}});
        EXPECT_TRUE(set.dictionary().boolean("success"));
    }
    ~AccountLockTest() override { LocalHost::getInstance().stop(); }

    // Goes straight to the server, past the screens, so the client doesn't learn of the answer.
    static Value ask(const std::string& command, const Dictionary& input) {
        return LocalHost::getInstance().server().ask("accountLock." + command, input);
    }
    // Waits two seconds for what a start or login opens, then names the topmost popup; the text is
    // empty if there is none.
    static std::string onTop() {
        Game::getInstance().wait(2);
        const NodePtr top = PopupViewController::getCurrentPopupView();
        return top ? className(*top) : "";
    }
};

TEST_F(AccountLockTest, StandsAtEachStartOfPlayUntilThePasswordIsGiven) {
    // Two starts in a row show that the lock isn't used up by standing once.
    for (int start = 0; start < 2; ++start) {
        GameRestart::ResetGame();
        EXPECT_EQ(onTop(), "UserLockedView");
    }
    EXPECT_EQ(ask("unlock", {{"password", "1357"}}).dictionary().integer("passwordError"), 1);
    EXPECT_EQ(ask("unlock", {{"password", "2468"}}).dictionary().integer("passwordError"), 0);
    // Until then it comes back, however it is closed.
    LocalHost::getInstance().closeAll();
    // The server has accepted the password above, but the client hasn't been told. Its lock stands
    // again until open is called.
    EXPECT_EQ(onTop(), "UserLockedView");
    // The main screen is built anew, but play has not begun anew.
    accountLock().open();
    LocalHost::getInstance().fireEvent("push_ComponentEvent", Dictionary{{"type", 1}});
    EXPECT_EQ(onTop(), "");
}

TEST_F(AccountLockTest, StandsForWhoeverTurnsToTheAccountOnABattlefield) {
    // This account has no lock, neither at its login nor on the battlefield. The lock comes up at
    // the turn to 700000001, though no new start of play lies between.
    LogController::beginConnect("700000002");
    EXPECT_NE(onTop(), "UserLockedView");
    const Dictionary field{{"ip", "field.local"}, {"zone", "dragon-field"}, {"port", 9000}};
    DragonWorldCupManager::enterDragonBattleWorld({{"serverInfo", field}, {"uid", "700000002"}});
    EXPECT_NE(onTop(), "UserLockedView");
    LogController::beginConnect("700000001");
    EXPECT_EQ(onTop(), "UserLockedView");
    // Clears the stored values, so that these logins leave nothing to later tests.
    StoredValues::secrets().clear();
}

}  // namespace
