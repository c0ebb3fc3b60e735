// What is put into the forge, and the lists of the equipment catalogue.
#include "game/controller/EquipmentController.h"
#include "tests/FakeHost.h"

namespace {

class EquipmentControllerTest : public HostTest {
protected:
    // Built anew for each test, so no stone or piece is left in a group from the test before.
    EquipmentController controller;
};

TEST_F(EquipmentControllerTest, StonesCountInEveryGroupThatHoldsThem) {
    // The arguments are the kind, the group and the number at once. Kind 7 lies in two groups and
    // its last placing used the default number 1, which makes 2 * 1 = 2 and not 5 + 1.
    controller.putOnStone(7, 100, 5);
    controller.putOnStone(7, 200);
    // The last placing of a kind says how many go at once.
    EXPECT_EQ(controller.getPutOnStoneCntById(7), 2);
    // A group holds one stone: 8 pushes 7 out of group 200, and only group 100 still counts for 7.
    controller.putOnStone(8, 200);
    EXPECT_EQ(controller.getPutOnStoneByEquipGroupId(200), 8);
    EXPECT_EQ(controller.getPutOnStoneCntById(7), 1);
    controller.takeOffStone(100);
    EXPECT_EQ(controller.getPutOnStoneCntById(7), 0);
    // A kind keeps its number when only the stone is set.
    controller.cachStonePutOnData(300, 7);
    // Here the group comes before the stone. Group 0 is not recorded, so the map keeps only groups
    // 200 and 300.
    controller.cachStonePutOnData(0, 7);
    EXPECT_EQ(controller.getCachedStonePutOnData(), (std::map<int, int>{{200, 8}, {300, 7}}));
    EXPECT_EQ(controller.getPutOnStoneCntById(7), 1);
    controller.putOnEquip("a", 100);
    EXPECT_TRUE(controller.isEquipAlreadyOn("a"));
    controller.takeOffEquip(100);
    EXPECT_EQ(controller.getPutOnEquipByEquipGroupId(100), "");
}

TEST_F(EquipmentControllerTest, TheCatalogueSortsItsRows) {
    // Each row differs from the plain helmet 10 in what decides about listing or order: superior,
    // level, site, suit_id, show, colour or reform.
    const Dictionary pieces{{"10", Dictionary{{"color", "5"}, {"site", "1"}, {"level", "30"}}},
                            {"11", Dictionary{{"color", "5"}, {"site", "1"}, {"level", "10"}, {"superior", "1"}}},
                            {"12", Dictionary{{"color", "5"}, {"site", "1"}, {"level", "40"}, {"superior", "0"}}},
                            {"13", Dictionary{{"color", "5"}, {"site", "6"}}},
                            {"14", Dictionary{{"color", "5"}, {"site", "1"}, {"suit_id", ""}}},
                            {"15", Dictionary{{"color", "5"}, {"site", "1"}, {"show", "no"}}},
                            {"1001015", Dictionary{{"color", "5"}, {"site", "1"}, {"show", "0"}}},
                            {"16", Dictionary{{"color", "4"}, {"site", "0"}, {"suit_id", "1"}}},
                            {"17", Dictionary{{"color", "5"}, {"site", "3"}, {"suit_id", "1"}}},
                            {"18", Dictionary{{"color", "5"}, {"site", "2"}, {"suit_id", "1"}}},
                            {"19", Dictionary{{"color", "5"}, {"site", "2"}, {"suit_id", "2"}, {"reform", "1"}}}};
    const Dictionary suits{{"1", Dictionary{{"suit_color", "5"}, {"order", "1"}}},
                           {"2", Dictionary{{"suit_color", "5"}, {"order", "2"}, {"reform", "1"}}},
                           {"3", Dictionary{{"suit_color", "5"}, {"order", "9"}}},
                           {"4", Dictionary{{"suit_color", "4"}, {"order", "9"}}}};
    // The lambda holds both tables by reference, so they have to outlive the controller's
    // questions. Any group other than "suit" gets the pieces.
    host("DBXMLManager").answers["getGroupByKey"] = [&](const Values& group) {
        return group[0].text() == "suit" ? suits : pieces;
    };
    // Joins the ids in list order, each followed by a space, so one comparison checks both the
    // choice and the order.
    const auto ids = [](const CatalogueRows& rows) {
        std::string text;
        for (const CatalogueRowPtr& row : rows) text += row->id + " ";
        return text;
    };
    // The superior piece 11 leads despite its level 10, then the higher level goes first: 40
    // before 30. A superior of "0" gives no precedence. Row 14 is left out because it has a
    // suit_id at all, even an empty one.
    EXPECT_EQ(ids(controller.getEquipXmlDataByType(EquipSingleHelmet)), "11 12 10 ");
    // Type 9 lists every row that is not hidden: eleven rows less 15 and 1001015 make nine.
    EXPECT_EQ(controller.getEquipXmlDataByType(9).size(), 9u);
    // The higher order comes first. Suit 2 belongs to the reformed ones and suit 4 has another
    // colour.
    EXPECT_EQ(ids(controller.getSuitXmlDataByType(SuitNomal)), "3 1 ");
    // Pieces go by ascending site, 2 before 3. Piece 16 names the same suit but has colour 4.
    EXPECT_EQ(ids(controller.getSuitPieces(SuitNomal).at("1")), "18 17 ");
    // A suit without pieces still has an entry, otherwise at() would throw here.
    EXPECT_TRUE(controller.getSuitPieces(SuitNomal).at("3").empty());
    EXPECT_EQ(ids(controller.getSuitPieces(SuitReform).at("2")), "19 ");
    // Hidden ones are found by their ids all the same.
    EXPECT_EQ(controller.getEquipDataById("15")->id, "15");
    EXPECT_FALSE(controller.getEquipDataById("99"));
    // Being hidden is not enough for the guide: 15 is hidden too and does not appear.
    EXPECT_EQ(ids(controller.getEquipGuideData()), "1001015 ");
}

}  // namespace
