// What a player has set is so at the next start.
#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "client/Game.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "host/CommonDevice.h"
#include "host/GameRestart.h"
#include "host/HostSettings.h"
#include "host/LocalController.h"
#include "host/PlayerInfo.h"
#include "local/LocalHost.h"

namespace {

class SettingsTest : public testing::Test {
protected:
    // The settings get a folder of their own, which must be chosen before the game starts, so that
    // nothing is read from or written to the folder used before.
    SettingsTest() : before_(files::writablePath()) {
        files::setDataPath("data");
        files::setWritablePath(before_ + "/settings");
        std::filesystem::create_directories(files::writablePath());
        start();
    }
    ~SettingsTest() override {
        // Clearing and flushing come before the old path is restored; otherwise the emptied values
        // would be written to the wrong folder.
        StoredValues::shared().clear();
        StoredValues::shared().flush();
        files::setWritablePath(before_);
        host.stop();
        host.features = {};
    }
    static void start() {
        Game::getInstance().start({}, true);
        Game::getInstance().wait(1);
    }

    LocalHost& host = LocalHost::getInstance();

private:
    const std::string before_;
};

}  // namespace

TEST_F(SettingsTest, HoldsAtTheNextStart) {
    EXPECT_TRUE(GlobalData::playerInfo().get<bool>("showEquip"));
    const auto hides = std::make_shared<LuaCommandBase>("equip.show");
    hides->putParam("show", 0);
    hides->send();
    hostSettings::setCastleSkinSwitch(false);
    // The command and the switch need time to be handled before the second start reads them back.
    Game::getInstance().wait(1);
    start();
    EXPECT_FALSE(GlobalData::playerInfo().get<bool>("showEquip"));
    // A setting that was not touched stays on, so hiding one does not spill over to another.
    EXPECT_TRUE(GlobalData::playerInfo().get<bool>("shouldShowMedal"));
    EXPECT_FALSE(hostSettings::getCastleSkinSwitch());
}

TEST_F(SettingsTest, SpeaksTheChosenLanguageAtOnceAndAtTheNextStart) {
    EXPECT_EQ(CCCommonUtilsForLua::getLanguage(), "en");
    // Arabic is written from right to left, so the flipped layout shows that the reload took up
    // the language.
    StoredValues::shared().setString("preferred-language", "ar");
    LocalController::initLanguage();
    GameRestart::reloadGame();
    Game::getInstance().wait(1);
    EXPECT_TRUE(CCCommonUtilsForLua::isFlip());
    start();
    EXPECT_EQ(LocalController::getLanguageFileName(), "ar");
}
