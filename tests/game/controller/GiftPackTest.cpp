/*
 * Checks how gift packs are read from server data, kept in the shared store behind packs(), and
 * offered for sale. Some tests build a GiftPack directly from a dictionary; others insert
 * dictionaries into the store and query it by id, type or show type. The local host supplies the
 * time zone and the world time that these results depend on. The last test turns one pack's texts
 * into the list of its contents. As the store outlives a single test, the fixture empties it each
 * time.
 */
#include <gtest/gtest.h>

#include "game/controller/LiBaoController.h"
#include "game/utility/PackContents.h"
#include "local/LocalHost.h"

namespace {

class GiftPackTest : public testing::Test {
protected:
    GiftPackTest() { host.start(false); }
    // The packs are dropped while the host is still running.
    ~GiftPackTest() override {
        packs().purge();
        host.stop();
    }

    // Bound before the constructor's body runs, which already starts the host through it.
    LocalHost& host = LocalHost::getInstance();
};

TEST_F(GiftPackTest, ReadsWhatTheServerSends) {
    host.set("GlobalData", {{"getTimeZone", 2}});
    const GiftPack pack({{"id", 7},
                         {"type", "3"},
                         {"end", "100500"},
                         {"time", "x"},
                         {"price", "9.50"},
                         {"show_type", "0"},
                         {"sales", "1"},
                         {"slogan", "s"}});
    EXPECT_EQ(pack.id, "7");
    // The server sends milliseconds and the pack keeps seconds: 100500 becomes 100.5, and the time
    // zone of 2 adds 2 * 3600.
    EXPECT_EQ(pack.end, 100.5 + 7200);
    EXPECT_EQ(pack.time, 0);
    EXPECT_EQ(pack.price, 9.5);
    // No old price was sent, so the text of the price stands in for it, with its last zero kept.
    EXPECT_EQ(pack.oldprice, "9.50");
    EXPECT_EQ(pack.show_type, "0");
    EXPECT_TRUE(pack.buyMore);
    EXPECT_EQ(pack.m_slogan, "s");
    // A time of "24" is not taken over for a pack of type 5.
    EXPECT_EQ(GiftPack({{"type", "5"}, {"time", "24"}}).time, 0);
    EXPECT_EQ(GiftPack(Dictionary()).end, 0);
    // Only the text "1" means bought. The number 1 and true do not, although they look alike.
    for (const Value& bought : {Value(1), Value(true), Value("0"), Value("true")})
        EXPECT_FALSE(GiftPack({{"bought", bought}}).bought);
    EXPECT_TRUE(GiftPack({{"bought", "1"}}).bought);
}

TEST_F(GiftPackTest, ACycleGoesOnAfterTheEnd) {
    const GiftPack pack({{"type", "3"}, {"end", 36000000}, {"time", 4}});
    // The end lies at 36000 seconds and a cycle takes 4 hours, or 14400 seconds. Counting back
    // from the end, 36000 - 2 * 14400 = 7200 seconds are left at time 0.
    EXPECT_EQ(pack.secondsLeft(0), 2 * 3600);
    // One hour after the end the next cycle is running: 36000 + 14400 - 39600 = 10800.
    EXPECT_EQ(pack.secondsLeft(36000 + 3600), 3 * 3600);
    // Without a cycle length nothing starts over, and the time left stops at 0 instead of going
    // below it.
    EXPECT_EQ(GiftPack({{"type", "3"}, {"end", 1000}}).secondsLeft(50), 0);
}

TEST_F(GiftPackTest, WritesItselfAsTheHostDoes) {
    packs().insertNewLibao({Dictionary{{"id", "9002"}, {"product_id", "gold_3"}, {"gold_doller", "4000"}},
                            Dictionary{{"id", "a"},
                                       {"type", "3"},
                                       {"product_id", "gold_3"},
                                       {"gold_doller", 5000},
                                       {"item", "1;2"},
                                       {"end", 2500}},
                            Dictionary{{"id", "b"}, {"product_id", "gold_4"}, {"gold_doller", 5000}}});
    // The order of the fields is fixed. Texts that were not sent leave an empty place between the
    // commas, and the end is written in seconds, 2.5 for 2500.
    EXPECT_EQ(packs().getItemStringById("a"), "a,3,5000,,,,1;2,,0,,gold_3,,2.5,0,0,0,0,0,1,,0,bindGuide,,0,1,5000");
    // Pack "b" has as much gold as "a" but shares its product_id with no other pack, and its last
    // field is 0.
    EXPECT_TRUE(packs().getItemStringById("b")->ends_with(",0"));
    // An unknown id gives no string at all, which differs from an empty one.
    EXPECT_EQ(packs().getItemStringById("c"), std::nullopt);
}

TEST_F(GiftPackTest, ListsWhatIsForSaleNow) {
    // The world time is in seconds and the ends below are in milliseconds: 200000 is still to
    // come, 50000 has passed.
    host.set("GlobalData", {{"getWorldTime", 100}});
    const auto pack = [](const char* id, const char* type, int end, const char* image, const char* bought = "0") {
        return Dictionary{{"id", id},   {"type", type},     {"popup", 1},          {"show_type", "3"},
                          {"end", end}, {"bought", bought}, {"popup_image", image}};
    };
    packs().insertNewLibao({pack("a", "1", 200000, "x", "1"), pack("b", "1", 200000, "hide"),
                            pack("c", "1", 50000, "x"), pack("d", "1", 200000, "x"), pack("e", "3", 200000, "close"),
                            pack("f", "3", 200000, "hide"), pack("g", "5", 50000, "close", "1")});
    // For type 1, "a" is bought, "b" has the picture "hide" and "c" is over. For type 3 it is
    // "close" that excludes, while "hide" does not. Type 5 is listed although it is bought, over
    // and set to "close".
    for (const auto& [type, id] : {std::pair{"1", "d"}, {"3", "f"}, {"5", "g"}}) {
        const GiftPacks list = packs().getGoldExchangeFromListByType(type);
        ASSERT_EQ(list.size(), 1U) << type;
        EXPECT_EQ(list.front()->id, id);
    }
    // The search by show type passes over the bought "a" but accepts "b" in spite of its "hide".
    EXPECT_EQ(packs().getGoldExchangeItemIdByShowType("3")->id, "b");
    EXPECT_EQ(packs().getGoldExchangeItemIdByShowType("4"), nullptr);
}

TEST_F(GiftPackTest, ListsItsContentsWithTheBestOnTop) {
    // The two options share one entry at the top, followed by the equipment and then the items.
    // The empty part between the double bars yields no entry, so there are 1 + 1 + 2 = 4.
    const auto list = LibaoCommonFunc::getGoldItemList(GiftPack({{"id", "a"},
                                                                 {"item", "1001;5||1002;"},
                                                                 {"equipment", "50001;1"},
                                                                 {"para3", "1|2"},
                                                                 {"options", Array{"1;7", "2"}}}),
                                                       true);
    ASSERT_EQ(list.size(), 4u);
    EXPECT_EQ(list[0].groupItemList->at(0).count.integer(), 7);
    const std::pair<const char*, int> rest[] = {{"50001", 5}, {"1002", 4}, {"1001", 4}};
    for (std::size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(list[i + 1].id, rest[i].first);
        EXPECT_EQ(list[i + 1].shine, rest[i].second);
    }
    // Item 1002 was sent with nothing after its semicolon and counts as one.
    EXPECT_EQ(list[2].count.integer(), 1);
}

}  // namespace
