/*
 * Checks what the player's bag does when items are read, used, bought and traded through
 * ToolController while the local server answers later. The fixture restarts the host with sample
 * data, so each test begins with known counts, such as 12 of the wood item. Tests act through
 * ToolController, let frames run with wait() so that the server's answer arrives, then compare
 * counts, gold, resources and journal lines. A use lowers the count at once, but its effect comes
 * with the answer, so checks before and after wait() test different things.
 */
#include <algorithm>

#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"
#include "local/GameServer.h"
#include "tests/local/LocalHostFixture.h"

namespace {

using Lines = std::vector<std::string>;

constexpr int kWood = 200100;
constexpr int kRename = 200021;

class ItemsTest : public LocalHostTest {
protected:
    ItemsTest() { start(true); }
    // Looks the item up by id in the catalogue, which still answers when none is held, so a count
    // of 0 can be read.
    static int count(int id) { return ToolController::getToolInfoByIdForLua(id).getCNT(); }
};

TEST_F(ItemsTest, TheCatalogueKnowsEveryItemAndTheBagWhatIsHeld) {
    const ToolInfo wood = ToolController::getToolInfoByIdForLua(kWood);
    EXPECT_EQ(wood.getName(), "10,000 Wood");
    EXPECT_EQ(wood.getCNT(), 12);
    EXPECT_EQ(wood.price(), 20);
    EXPECT_EQ(wood.itemId(), kWood);
    EXPECT_EQ(wood.des(), "item_wood_tip");
    EXPECT_FALSE(ToolController::getToolInfoByIdForLua(5));
    host.setItems({{"200100", 0}});
    // With a count of 0 this lookup finds nothing, while the lookup by id below still does.
    EXPECT_FALSE(ToolController::getToolInfoForLua(kWood));
    EXPECT_TRUE(ToolController::getToolInfoByIdForLua(kWood));
    const Array general = ToolController::typeTools(3);
    EXPECT_EQ(general[0], Value(kWood));
    EXPECT_GT(general.size(), 5u);
}

TEST_F(ItemsTest, AUseIsAppliedWhenTheServerAnswers) {
    const double wood = GlobalData::resourceInfo().totalWood();
    ToolController::useTool(kWood, 2);
    // The two units leave the bag before the answer, 12 - 2 = 10, while the wood total waits for
    // it.
    EXPECT_EQ(count(kWood), 10) << "nobody uses them twice";
    EXPECT_EQ(GlobalData::resourceInfo().totalWood(), wood);
    // Drops the lines of the request itself, so that the later said() returns those of the answer.
    said();
    wait(1);
    EXPECT_EQ(GlobalData::resourceInfo().totalWood(), wood + 20000);
    // The player has a quest that asks for it, and a task of the day, which may open a chest. Who counts first doesn't
    // matter.
    Lines news = said();
    // Hints are left out, and sorting makes the order irrelevant. The sort must precede
    // std::unique, which removes only neighbouring duplicates. The expected list has to be in byte
    // order too: a comma sorts before a closing brace, so the msg.tool.change line with an object
    // comes first.
    std::erase_if(news, [](const std::string& line) { return line.starts_with(R"({"hint")"); });
    std::sort(news.begin(), news.end());
    news.erase(std::unique(news.begin(), news.end()), news.end());
    EXPECT_EQ(news, (Lines{R"({"notify":"DAILYQEUST_BOX_INIT"})", R"({"notify":"DAILYQEUST_INIT"})",
                           R"({"notify":"city_resources_update"})", R"({"notify":"msg.tool.change","object":{}})",
                           R"({"notify":"msg.tool.change"})", R"({"notify":"msg_refreash_tool_data","object":200100})",
                           R"({"notify":"msg_refreash_tool_data"})", R"({"notify":"questStateUpdate"})"}));
}

TEST_F(ItemsTest, ACountThatASessionSetsStays) {
    ToolController::useTool(kWood, 2);
    // Set between the use and its answer. The answer must neither restore its own 10 nor take 2
    // off the 7.
    host.setItems({{"200100", 7}});
    wait(1);
    EXPECT_EQ(count(kWood), 7);
}

TEST_F(ItemsTest, APurchaseCostsGoldAndRunsOut) {
    // One purchase costs 300, so 650 pays for two and leaves 50. The third can't be paid: its
    // callback doesn't run, and a dialog is the second line in the journal.
    host.set("GlobalData", {{"playerInfo.gold", 650}});
    int done = 0;
    const auto buy = [&] {
        ToolController::buyTool(kRename, 1, [&] { ++done; });
        wait(1);
    };
    buy();
    buy();
    EXPECT_EQ(done, 2);
    EXPECT_EQ(count(kRename), 3);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 50);
    said();
    buy();
    EXPECT_EQ(done, 2);
    EXPECT_NE(said().at(1).find(R"("dialog")"), std::string::npos);
}

TEST_F(ItemsTest, ARefusalChangesNothing) {
    host.server().refuse("item.use", "E100002");
    ToolController::useTool(kWood, 2);
    // Empties the journal after the request, so that the front line below is the refusal's hint.
    // The count, lowered to 10 by the use, is back at 12 once the refusal arrives.
    said();
    wait(1);
    EXPECT_EQ(count(kWood), 12);
    EXPECT_EQ(said().front(), R"({"hint":"You do not have enough resources."})");
}

TEST_F(ItemsTest, NothingIsSpentTwice) {
    host.setItems({{"200100", 1}});
    EXPECT_TRUE(ToolController::useTool(kWood, 1));
    // Refused before any answer has come, because the first use already took the only unit.
    EXPECT_FALSE(ToolController::useTool(kWood, 1));
    EXPECT_FALSE(ToolController::useTool(kWood, 0));
    host.set("GlobalData", {{"playerInfo.gold", 500}});
    int done = 0;
    // Both taps fall before the first answer. 500 gold covers one purchase of 300, so the callback
    // runs once and 200 remains.
    for (int tap = 0; tap < 2; ++tap) ToolController::buyTool(kRename, 1, [&] { ++done; });
    wait(1);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(count(kWood), 0);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 200);
}

TEST_F(ItemsTest, BuyingToUseLeavesNothingInTheBag) {
    const double wood = GlobalData::resourceInfo().totalWood();
    ToolController::buyUseTool(kWood, 3);
    wait(1);
    EXPECT_EQ(count(kWood), 12);
    EXPECT_EQ(GlobalData::resourceInfo().totalWood(), wood + 30000);
    // Three units at 20 cost 60, and 12500 - 60 = 12440. The units go straight into use, so the
    // bag keeps its 12.
    EXPECT_EQ(GlobalData::playerInfo().gold(), 12440);
}

TEST_F(ItemsTest, TheShopKeepsToItsLimitsAndToThePriceThatWasAgreed) {
    // One unit of wood costs two of item 200500, and at most two units may be bought a day.
    const Dictionary offer{{"m_item_id", "200100"},
                           {"m_value_item", "200500"},
                           {"m_value_item_num", 2},
                           {"m_buy_times_daily", 2},
                           {"m_todayBuy", 0}};
    host.set("ToolController", {{"m_SellItemInfoMap", Dictionary{{"9", offer}}}});
    host.setItems({{"200500", 10}, {"200100", 0}});
    struct Case {
        int units, price, wood, chests;
    };
    // The rows build on each other. One unit for 1 misses the price of 2. Three units for 6 match
    // the price and could be paid from 10, but exceed the daily limit. Zero units buy nothing. Two
    // single purchases then bring the chests to 8 and 6, and the last row meets the used-up limit.
    for (const Case& buy :
         {Case{1, 1, 0, 10}, {3, 6, 0, 10}, {0, 0, 0, 10}, {1, 2, 1, 8}, {1, 2, 2, 6}, {1, 2, 2, 6}}) {
        ToolController::shopBuyTool("9", buy.units, buy.price);
        wait(1);
        EXPECT_EQ(count(kWood), buy.wood);
        EXPECT_EQ(count(200500), buy.chests);
    }
}

TEST_F(ItemsTest, ASessionDescribesItemsOfItsOwn) {
    // Starts again without the sample data that the constructor loaded, so that typeTools(3) can
    // list item 9 alone.
    start(false);
    host.setItems({{"7", 2}});
    host.set("ToolController",
             {{"getToolInfoByIdForLua", Dictionary{{"8", Dictionary{{"price", 5}, {"getName", "Lamp"}}}}}});
    // The two lookups are described separately: 8 is known only by id, 9 only here. The empty
    // value for 7 wins over the two units held.
    host.set("ToolController", {{"getToolInfoForLua", Dictionary{{"9", Dictionary{{"type", 3}}}, {"7", Value()}}}});
    EXPECT_EQ(ToolController::getToolInfoByIdForLua(8).price(), 5);
    EXPECT_EQ(ToolController::getToolInfoByIdForLua(8).getName(), "Lamp");
    EXPECT_FALSE(ToolController::getToolInfoForLua(8));
    EXPECT_TRUE(ToolController::getToolInfoForLua(9));
    EXPECT_FALSE(ToolController::getToolInfoForLua(7));
    EXPECT_EQ(Value(ToolController::typeTools(3)), Value(Array{9}));
}

}  // namespace
