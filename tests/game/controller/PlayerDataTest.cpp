// The player's data, the offers of the shops, and the arena's sides.
#include "game/Arena/ArenaController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LuckyDays.h"
#include "host/GameClock.h"
#include "host/ToolController.h"
#include "tests/FakeHost.h"

namespace {

// The player and the resources are dictionaries put into the fake GlobalData, so the code under
// test reads and writes them as it would the host's.
class PlayerDataTest : public HostTest {
protected:
    FakeObject& global = host("GlobalData");
    FakeObject& center = host("CCSafeNotificationCenter");
    Dictionary player{{"uid", "7"}, {"gold", 100}, {"vipPoints", 50}, {"SVIPLevel", 2}};
    // The property shares its content with this member, which is why the tests can read here what
    // an update has written.
    Dictionary resources;

    PlayerDataTest() {
        global.properties.set("playerInfo", player);
        global.properties.set("resourceInfo", resources);
    }
};

TEST_F(PlayerDataTest, GoldIsSetOrAdded) {
    GlobalDataCtr::setPlayerGold(500);
    EXPECT_EQ(GlobalDataCtr::getPlayerGold(), 500);
    // With false the number is added to what is there: 500 - 20 = 480.
    GlobalDataCtr::setPlayerGold(-20, false);
    EXPECT_EQ(GlobalDataCtr::getPlayerGold(), 480);
    EXPECT_EQ(center.count("postNotification"), 2);
    // Without a playerInfo there is nothing to write to: the gold reads as 0 and no further
    // notification goes out.
    global.properties.remove("playerInfo");
    GlobalDataCtr::setPlayerGold(1);
    EXPECT_EQ(GlobalDataCtr::getPlayerGold(), 0);
    EXPECT_EQ(center.count("postNotification"), 2);
}

TEST_F(PlayerDataTest, OnlyKnownResourcesAreTaken) {
    GlobalDataCtr::updateResourceInfo({});
    EXPECT_EQ(center.count("postNotification"), 0);
    // A name that is not a known resource leaves the dictionary untouched.
    GlobalDataCtr::updateResourceInfo({{"silver", 3}});
    EXPECT_TRUE(resources.empty());
    GlobalDataCtr::updateResourceInfo({{"food", "12"}, {"wood_bind", 4}});
    // Known names are stored with an "l" in front and a capital, and a number sent as text is read
    // as a number.
    EXPECT_EQ(resources.number("lFood"), 12);
    EXPECT_EQ(resources.number("lWood_bind"), 4);
    EXPECT_EQ(resources.size(), 2u);
    // Counts from the start of the test, so both updates with content are included.
    EXPECT_EQ(center.count("postNotification"), 2);
}

TEST_F(PlayerDataTest, TheNextResetNeverLiesInThePast) {
    double now = 0;
    // Holds the clock by reference, so each step of the loop only has to change the variable.
    global.answers["getTimeStamp"] = [&](const Values&) { return Value(now); };
    global.properties.set("tomorrow_time", 10 * SEC_OF_DAY);
    // Pairs of the present time and the expected reset. The very moment of the reset still gives
    // that reset. Later, whole days are added until it lies ahead: 10 seconds into day 13 gives
    // day 14, although the stored reset is three days old.
    const std::pair<double, double> cases[] = {{10 * SEC_OF_DAY - 1000, 10 * SEC_OF_DAY},
                                               {10 * SEC_OF_DAY, 10 * SEC_OF_DAY},
                                               {10 * SEC_OF_DAY + 10, 11 * SEC_OF_DAY},
                                               {13 * SEC_OF_DAY + 10, 14 * SEC_OF_DAY}};
    for (const auto& [time, reset] : cases) {
        now = time;
        EXPECT_EQ(GlobalDataCtr::getTomorrowTime(), reset) << time;
    }
}

TEST_F(PlayerDataTest, VipLevelsAddUp) {
    // Answers 7 only for the player's 50 points, so that other arguments would be noticed. The
    // SVIPLevel 2 is added, which makes 9.
    host("VipUtil").answers["getVipLevel"] = [](const Values& arguments) {
        return Value(arguments[0].integer() == 50 ? 7 : 0);
    };
    EXPECT_EQ(GlobalDataCtr::getPlayerVipLevel(), 9);
}

TEST_F(PlayerDataTest, ALuckyDayNeedsTimeLeft) {
    FakeObject& days = host("CLuckdayController");
    double left = 5;
    // Only type 9 is a lucky day here, so the first check also shows which type is asked for.
    days.answers["checkLuckyDayType"] = [](const Values& arguments) { return Value(arguments[0].integer() == 9); };
    days.answers["getRemainTimes"] = [&](const Values&) { return Value(left); };
    EXPECT_TRUE(isInHighTechLuckyDay());
    left = 0;
    EXPECT_FALSE(isInHighTechLuckyDay());
}

TEST_F(PlayerDataTest, OffersOfTheOwnShops) {
    const auto offer = [](const char* id, const char* shop) { return Dictionary{{"id", id}, {"sale_type", shop}}; };
    // The total leaves 10 - 9 = 1. For the day the first number of "5|10" is the limit, and the
    // unreadable "abc" counts as 0, which leaves 5. The smaller rest decides, so 1 may be bought.
    Dictionary limited = offer("3", "18");
    limited.set("buy_times", "10");
    limited.set("totalBuy", "9");
    limited.set("buy_times_daily", "5|10");
    limited.set("todayBuy", "abc");
    ToolController::fireToolEvent("retGetSellItems", Array{offer("1", "13"), offer("2", "5"), limited});
    EXPECT_EQ(ToolController::getSellItemsByScaleType(13).size(), 1u);
    // Shop 5 is not among the own ones, so its offer is not kept.
    EXPECT_TRUE(ToolController::getSellItemsByScaleType("5").empty());
    // An offer without limits gets this number in place of an unlimited one.
    EXPECT_EQ(ToolController::getShopItemData("1")->getBuyCount(), 9999999);
    EXPECT_EQ(ToolController::getShopItemData("3")->getBuyCount(), 1);

    ToolController::fireToolEvent("retShopBuyTool", Dictionary{{"m_id", "3"}, {"todayBuy", 6}, {"totalBuy", 2}});
    // The day's rest is 5 - 6 = -1 and the total's is 10 - 2 = 8. The smaller one is returned as
    // it is, not raised to 0.
    EXPECT_EQ(ToolController::getShopItemData("3")->getBuyCount(), -1);
    // Only the day's purchases go back to 0. The total still leaves 8, so the daily limit of 5
    // decides.
    ToolController::resetSellTimesByDayChange();
    EXPECT_EQ(ToolController::getShopItemData("3")->getBuyCount(), 5);

    // The first purchase of a new day counts for that day.
    global.answers["getTimeStamp"] = [](const Values&) { return Value(3 * SEC_OF_DAY + 1); };
    // The stored reset lies one second before the clock, so a new day has begun.
    global.properties.set("tomorrow_time", 3 * SEC_OF_DAY);
    ToolController::fireToolEvent("retShopBuyTool", Dictionary{{"m_id", "3"}, {"todayBuy", 1}});
    EXPECT_EQ(ToolController::getShopItemData("3")->getBuyCount(), 4);

    // A new list replaces the old one, so offer 3 is gone.
    ToolController::fireToolEvent("retGetSellItems", Array{offer("4", "10")});
    EXPECT_EQ(ToolController::getShopItemData("3"), nullptr);
    ToolController::purge();
    EXPECT_EQ(ToolController::getShopItemData("4"), nullptr);
}

TEST_F(PlayerDataTest, StonesFitALevel) {
    const std::map<int, std::string> ranges = {{1, "1;20"}, {2, "21;40"}, {3, "30"}};
    host("ToolController").answers["getToolIdsByType"] = [](const Values&) { return Value(Array{1, 2, 3}); };
    // Must be in place before initInLua asks for the stones. Properties other than para5 are
    // answered with an empty text.
    host("CCCommonUtilsForLua").answers["getPropById"] = [&](const Values& arguments) {
        return Value(arguments[1].text() == "para5" ? ranges.at(arguments[0].integer()) : std::string());
    };
    ToolController::initInLua();
    // Stone 3 has only one number, "30", and fits no level, not even 30 itself.
    EXPECT_EQ(ToolController::getFitStoneDataByEquipLevel(30), std::vector{2});
    // The upper end of a range belongs to it.
    EXPECT_EQ(ToolController::getFitStoneDataByEquipLevel(20), std::vector{1});
    EXPECT_EQ(ToolController::getStoneNext(1), 0);
}

TEST_F(PlayerDataTest, SidesOfTheArena) {
    arena().initData(
        {{"arenaPlayerArray", Array{Dictionary{{"uid", "7"}, {"side", 1}}, Dictionary{{"uid", "8"}, {"side", "0"}}}}});
    EXPECT_EQ(getArenaInfo({{"uid", "8"}}).text("side"), "0");
    // Somebody who is not in the list has the side "-1", which keeps him apart from side "0".
    EXPECT_EQ(getArenaInfo({}).text("side"), "-1");
    // The fixture's player is "7", so the question is whether the given uid stands on side 1. An
    // unknown uid is answered like an opponent.
    EXPECT_EQ(getIsMyArenaSide({{"uid", "7"}}).text("result"), "1");
    EXPECT_EQ(getIsMyArenaSide({{"uid", "8"}}).text("result"), "0");
    EXPECT_EQ(getIsMyArenaSide({{"uid", "9"}}).text("result"), "0");
    // The arena outlives the test and would pass its sides on to the next one.
    arena().purge();
}

}  // namespace
