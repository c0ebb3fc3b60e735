// What the player does with his dragons, from the host's operation to the server and back.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonManager.h"
#include "host/CommonDevice.h"
#include "host/DragonController.h"
#include "host/ToolController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"

namespace {

// Runs the whole game against the local server inside the test's own process. An operation merely
// sends its request; the reply is applied while time runs in wait, so a check of what the server
// did has to follow a wait.
class DragonsTest : public testing::Test {
protected:
    // The wait after the start lets the login's data come in, so that the test bodies find their
    // dragons.
    DragonsTest() {
        files::setDataPath("data");
        Game::getInstance().start({}, true);
        wait();
    }
    // Host and game are singletons that outlive the test. Purging, stopping and emptying the
    // features keeps dragons, effects and handlers from reaching the next test.
    ~DragonsTest() override {
        host.fireEvent("purge_controller");
        host.stop();
        host.features = {};
    }

    static void wait(double seconds = 1) { Game::getInstance().wait(seconds); }
    static DragonObject dragon(const char* uuid) { return DragonController::getDragonInfoByUuid(uuid); }

    LocalHost& host = LocalHost::getInstance();
};

}  // namespace

// The same call, dragonHatchingFinish, is made twice: too early it changes nothing, and once the
// time is up it turns Hatched into Normal.
TEST_F(DragonsTest, AnEggHatchesAndTheDragonGrowsUp) {
    ASSERT_EQ(dragon("dragon2").getState(), DragonState::Hatching);
    DragonController::dragonHatchingFinish("dragon2");
    wait();
    EXPECT_EQ(dragon("dragon2").getState(), DragonState::Hatching) << "born before its time";

    // 60 minutes each.
    const ToolInfo haste = ToolController::getToolInfoByIdForLua("200203");
    host.player().addItem("200203", 5);
    // A ToolInfo reads its count anew at each call, as the same object shows 2 fewer below. The
    // number before has to be copied out here.
    const int held = haste.getCNT();
    // Two pieces of 60 minutes take 120 minutes off, which has to cover what is left of the
    // hatching, or Hatched isn't reached below.
    host.ask("speedUpDragonEgg", {"700200", haste.uuid(), 2});
    wait();
    EXPECT_EQ(haste.getCNT(), held - 2);
    DragonController::updateDragonInfoByUuid("dragon2");
    wait();
    ASSERT_EQ(dragon("dragon2").getState(), DragonState::Hatched);
    DragonController::dragonHatchingFinish("dragon2");
    wait();
    EXPECT_EQ(dragon("dragon2").getState(), DragonState::Normal);
    EXPECT_GT(dragon("dragon2").getPower(), 0);
}

// A DragonObject for a dragon the player doesn't have converts to false. The check before the item
// is used proves that the egg comes from it.
TEST_F(DragonsTest, AnUsedEggBringsADragon) {
    EXPECT_FALSE(DragonController::getDragonInfoByDragonBaseId("700400"));
    host.player().addItem("209614", 1);
    ToolController::useTool("209614");
    wait();
    EXPECT_EQ(DragonController::getDragonInfoByDragonBaseId("700400").getState(), DragonState::Hatching);
}

TEST_F(DragonsTest, ALevelCostsWhatWasShown) {
    // A quarter off 14 scales leaves 14 * 75 / 100 = 10.5, of which 10 are taken.
    host.set("CCCommonUtilsForLua", {{"getEffectValueByNum.2381", 25}});
    const ToolInfo scales = ToolController::getToolInfoByIdForLua("209603");
    const double gold = host.player().gold();
    // Experience grows with the reply, so the wait belongs inside the loop: without it the
    // condition would see the old value again and more gold would be asked for.
    while (dragon("dragon1").getExp() < 6000) {
        DragonController::addDragonExp("dragon1", true, 1);
        wait();
    }
    EXPECT_LT(host.player().gold(), gold);
    EXPECT_EQ(dragons().getUpgradeTipsFlag("dragon1"), true);
    const int held = scales.getCNT();
    DragonController::upgradeDragon("dragon1");
    // The second request leaves before the first is answered. Level 13 and a single payment of 10
    // show that a double tap buys one level.
    DragonController::upgradeDragon("dragon1");
    wait();
    EXPECT_EQ(dragon("dragon1").getLevel(), 13);
    EXPECT_EQ(dragon("dragon1").getItemId(), "700113");
    EXPECT_EQ(dragons().getUpgradeTipsFlag("dragon1"), false);
    // 14 less a quarter, once.
    EXPECT_EQ(scales.getCNT(), held - 10);
    // All else that the reply tells is still there.
    EXPECT_EQ(dragon("dragon1").getNickName(), "Smoky");
}

// The first level gives 10 and the three after it 2 each: 10 + 3 * 2 = 16.
TEST_F(DragonsTest, OnlyTheActiveDragonsAwakeSkillsCount) {
    // Level 4 from 10 on, 2 a level; the slot for its wings opens at level 15.
    EXPECT_EQ(CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::PowerEnhance), 16);
    // The dragon is at level 12, below the 15 that opens the slot, so the skill in it adds
    // nothing.
    EXPECT_EQ(CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::ExploreLimit), 0);
    DragonController::changeActiveDragon("dragon3");
    wait();
    EXPECT_EQ(DragonController::getActiveDragonInfo().getUuid(), "dragon3");
    // The value is that of dragon3 alone. Were the former dragon's 16 still counted, it would be
    // 26.
    EXPECT_EQ(CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::PowerEnhance), 10);
}

TEST_F(DragonsTest, AJourneyEndsByTheServersClockAndPaysOnce) {
    const ToolInfo steaks = ToolController::getToolInfoByIdForLua("209601");
    // Some operations take the dragon's uuid and others its index, so the test keeps both.
    const int held = steaks.getCNT(), index = DragonController::getDragonIndexByUuid("dragon1");
    ASSERT_TRUE(DragonController::overExploreIntimacyLimit(index, 1));
    DragonController::sendDragonToExplore("dragon1", 1);
    wait();
    EXPECT_EQ(dragon("dragon1").getExploreState(), DragonExploreState::Exploring);
    // Moves the clock an hour and 100 seconds ahead instead of waiting. The dragon is then asked
    // for anew, since its state comes from the server.
    host.setClock(host.worldTime() + 3700);
    DragonController::updateDragonInfoByUuid("dragon1");
    wait();
    EXPECT_TRUE(DragonController::getExploreRewardTipsFlag(index));
    DragonController::getExploreReward("dragon1", true);
    // Both requests are under way before a reply comes, one with true and one with false. The
    // steaks rise by 2 in all, so the second pays nothing.
    DragonController::getExploreReward("dragon1", false);
    wait();
    EXPECT_EQ(dragon("dragon1").getExploreState(), DragonExploreState::Resting);
    EXPECT_EQ(steaks.getCNT(), held + 2);
}

TEST_F(DragonsTest, ALongJourneyIsToldWithEachNewsOfIt) {
    int told = 0;
    // Takes the place of the host's operation and counts the one story; the comparison adds 1 or
    // 0.
    host.object("ActivityController")->order("facebookPostMethod", [&](const std::string& story) {
        told += story == "dragon_8hr_tour";
    });
    // The same news is applied twice with nothing changed in between, and is told twice: the story
    // hangs on the refresh, not on a change of state.
    const Dictionary home{{"travelState", 2}, {"travelType", 3}, {"travelEndTime", 5000}};
    for (int i = 0; i < 2; ++i)
        dragons().refreshDragonInfo({{"uuid", "dragon1"}, {"itemId", "700112"}, {"travelInfo", home}});
    EXPECT_EQ(told, 2);
}

TEST_F(DragonsTest, TheActiveEggOpensWithTheSecondTap) {
    int born = 0;
    // Stands in for the server's answer and counts the requests, so that born tells how often the
    // client has asked.
    host.server().handle("petdragon.incubate", [&](const Dictionary&) -> Value {
        ++born;
        return Dictionary{{"uuid", "dragon1"}, {"itemId", "700112"}, {"dragonState", 3}, {"useFlag", 1}};
    });
    dragons().refreshDragonInfo({{"uuid", "dragon1"}, {"itemId", "700112"}, {"dragonState", 2}, {"useFlag", 1}});
    // The first tap sends nothing, which is why born is still 0 after a full wait.
    dragons().handleClickDragon();
    wait();
    EXPECT_EQ(born, 0);
    dragons().handleClickDragon();
    // No time runs between these two taps, so the state is still that of the egg and both send a
    // request.
    dragons().handleClickDragon();
    wait();
    EXPECT_EQ(born, 2) << "each tap asks until the answer";
}

TEST_F(DragonsTest, FriendshipAndTimeAllowWhatItDoes) {
    // The host's clock counts seconds and the end times milliseconds.
    const double now = host.worldTime() * 1000;
    // Refreshes friendship and end times before it asks, so that no case depends on the one
    // before.
    const auto can = [&](double friendship, const Array& ends) {
        dragons().refreshDragonInfo({{"uuid", "dragon1"},
                                     {"itemId", "700112"},
                                     {"dragonState", 3},
                                     {"friendly", friendship},
                                     {"communicateInfo", Dictionary{{"endTimeArray", ends}}}});
        return dragons().canCommunicate("dragon1", DragonIntimacyType::Chat);
    };
    // A talk needs a tenth of 5000.
    EXPECT_FALSE(can(499, {}));
    EXPECT_TRUE(can(500, {}));
    // The same kind of talk is barred while its end lies ahead, here by 5 seconds; an end 5
    // seconds ago, as below, bars nothing.
    EXPECT_FALSE(can(500, {Dictionary{{"commType", 1}, {"endTime", now + 5000}}}));
    EXPECT_TRUE(can(500, {Dictionary{{"commType", 1}, {"endTime", now - 5000}}}));
    // An unknown uuid is answered with no rather than with an error.
    EXPECT_FALSE(dragons().canCommunicate("nobody", DragonIntimacyType::Greet));
}

TEST_F(DragonsTest, TheNextPlayerHasHisOwn) {
    // The purge takes the dragons and their effects at once, before another login. The login then
    // brings the dragons back from the server.
    host.fireEvent("purge_controller");
    EXPECT_FALSE(DragonController::getActiveDragonInfo());
    EXPECT_EQ(host.effectOfFeatures(DragonEffectNum::PowerEnhance), 0);
    Game::getInstance().logInAgain();
    wait();
    EXPECT_TRUE(DragonController::getActiveDragonInfo());
}

TEST_F(DragonsTest, ATalentInUseCountsAfterALogin) {
    constexpr char kFire[] = "4906101";
    // The active dragon's skills may count here already, so the talent's share is measured as the
    // difference, used - before.
    const double before = host.effectOfFeatures(DragonEffectNum::PowerEnhance);
    dragonTalents().startRequestData();
    wait();
    dragonTalents().startUseSkill(kFire);
    wait();
    const double used = host.effectOfFeatures(DragonEffectNum::PowerEnhance);
    EXPECT_GT(used, before);
    EXPECT_EQ(dragonTalents().getEffectValueByNum(DragonEffectNum::PowerEnhance), used - before);
    // The talents aren't asked for again after this login, yet the sum has to be the same: the
    // login itself must bring those in use.
    Game::getInstance().logInAgain();
    wait();
    EXPECT_EQ(host.effectOfFeatures(DragonEffectNum::PowerEnhance), used);
}

TEST_F(DragonsTest, ARefusedMealIsNotEaten) {
    constexpr char kFire[] = "4906101", kSpark[] = "209631";
    dragonTalents().startRequestData();
    wait();
    const double held = host.player().items(kSpark);
    // The refusal holds for one request. The same meal is sent again below and goes through.
    host.server().refuse("dragonskill.eatitem", "dragon_busy");
    dragonTalents().startFeedItem(kFire, 209631);
    wait();
    EXPECT_EQ(host.player().items(kSpark), held);

    dragonTalents().startFeedItem(kFire, 209631);
    wait();
    EXPECT_GT(dragonTalents().getDataById(kFire)->getCurExp(), 0);
}

TEST_F(DragonsTest, WhatIsEatenAlreadyFeedsNoOther) {
    DragonController::upgradeDragonSkill("dskill1", Array{"dskill9"});
    // Both upgrades offer dskill9 before a reply has come. The first gets its worth and stands at
    // 68; the second has to stay at 50, and dskill9 is gone.
    DragonController::upgradeDragonSkill("dskill2", Array{"dskill9"});
    wait();
    EXPECT_EQ(DragonController::getDragonSkillInfoByUuid("dskill1").getExp(), 68);
    EXPECT_EQ(DragonController::getDragonSkillInfoByUuid("dskill2").getExp(), 50);
    EXPECT_FALSE(DragonController::getDragonSkillInfoByUuid("dskill9"));
}
