// What one player leaves to the next.
#include <gtest/gtest.h>

#include "CommonLib/Screens.h"
#include "client/Game.h"
#include "client/Stage.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "game/blog/BlogManager.h"
#include "game/hero/HeroManager.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "host/CCSafeNotificationCenter.h"
#include "local/LocalHost.h"
#include "local/Notifications.h"

namespace {

class NextPlayerTest : public testing::Test {
protected:
    NextPlayerTest() {
        files::setDataPath("data");
        Game::getInstance().start({}, true);
        Game::getInstance().wait(1.5);
    }
    // The window's size belongs to the Director, which outlives the test, so it is put back to 640
    // by 1136 for the tests that follow.
    ~NextPlayerTest() override {
        host.stop();
        host.features = {};
        Director::getInstance().setWinSize({640, 1136});
    }

    LocalHost& host = LocalHost::getInstance();
};

}  // namespace

// Fills the managers first and asserts that there is something to lose; otherwise the checks after
// the purge would pass on empty ones.
TEST_F(NextPlayerTest, FindsNothingOfTheOneBefore) {
    carnival().parsePushTask(
        {{"updateTasks", Array{Dictionary{{"taskId", "3161"}, {"status", 2}}}}, {"finalScore", 3}});
    blog().createTime = 1;
    ASSERT_TRUE(heroes().getBuyCounts("53505"));
    ASSERT_FALSE(heroes().getDataConfig().empty());
    ASSERT_GT(carnival().getRewardQuestCount(), 0);

    host.fireEvent("purge_controller");
    EXPECT_FALSE(heroes().getBuyCounts("53505"));
    EXPECT_FALSE(heroes().getDataConfig().empty()) << "the prices are the game's";
    EXPECT_TRUE(blog().createTime) << "the news are the kingdom's";
    EXPECT_EQ(carnival().finalScore, 0);
    // The task had status 2 before the purge. Unknown shows that this was kept apart from the
    // configured tasks, which stay for the next player.
    EXPECT_EQ(carnival().getTaskState("3161"), CarnivalTask::Unknown) << "progress went into the configuration";
}

TEST_F(NextPlayerTest, AScreenMayStayOpenOverAnotherLogin) {
    // The cast reaches the local class behind the host's object, which can list the names that are
    // listened to.
    const auto notifications = std::dynamic_pointer_cast<Notifications>(host.object("CCSafeNotificationCenter"));
    for (const ScreenRow* row : Screens::getInstance().all()) {
        SCOPED_TRACE(row->name);
        // Some open once what they asked for has come.
        const NodePtr screen = openSample(*row);
        // A screen that asks the server first gives no node at once. After half a second its data
        // has come, and the second try below has to open it.
        Game::getInstance().wait(0.5);
        EXPECT_TRUE(screen || openSample(*row));
        // The screen is still open here. It has to bear the purge, then each notification without
        // data, then the data of another login.
        host.fireEvent("purge_controller");
        // Whatever it listens to, it draws itself anew from nothing.
        for (const std::string& name : notifications->names())
            CCSafeNotificationCenter::postNotification(Notification::fromOutside(name));
        Game::getInstance().wait(0.5);
        Game::getInstance().logInAgain();
        Game::getInstance().wait(0.5);
        // Clears the stage, so that a failure in the next round belongs to the screen named in the
        // trace.
        host.closeAll();
    }
}
