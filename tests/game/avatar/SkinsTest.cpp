/*
 * Checks which skins the store and the wardrobe list, and how a face is put together from the
 * files of its art. The host's objects are filled from JSON, and the controller's lists are then
 * compared by item and state. The lists share state: the wardrobe learns of a type that is merely
 * sold once the store has been asked. The face is built while time runs, so its files are written
 * first and a wait follows.
 */
#include "engine/Effects.h"
#include "engine/Files.h"
#include "game/avatar/AvatarController.h"
#include "game/utility/AvatarFaceShowView.h"
#include "host/Json.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class SkinsTest : public LocalHostTest {
protected:
    // A fixed clock lets the end times below lie exactly on the present or one past it.
    SkinsTest() { host.setClock(kNow); }

    static constexpr double kNow = 1000000;

    // Text that can't be read as JSON becomes an empty dictionary without a word, so a slip in it
    // shows up as missing skins.
    void set(const char* object, const char* values) {
        host.set(object, json::parse(values).value_or(Value()).dictionary());
    }
    /// Item id and state of each entry.
    static std::string text(const std::vector<AvatarViewWardrobeShowInfo>& entries) {
        std::string all;
        // The bag is looked at first: b is an item not yet used, p a skin for good, t one for a
        // time.
        for (const auto& entry : entries)
            all += std::to_string(entry.itemId) + (entry.isInBag ? "b " : entry.isYongjiuStatus() ? "p " : "t ");
        return all;
    }
};

TEST_F(SkinsTest, TheStoreHoldsWhatIsSoldAndWhatIsWorn) {
    set("AvatarController", R"({"skins": {
        "303": {"getAvatarType": 100, "getStatusId": 3, "getName": "c"}, "301": {"getAvatarType": 100, "getStatusId": 1, "getName": "a"},
        "302": {"getAvatarType": 100, "getStatusId": 2, "getName": "b", "isResOk": false}, "304": {"getAvatarType": 101, "getStatusId": 4, "getName": "d"}},
        "worn": {"100": "301"}})");
    set("ToolController", R"({"m_SellItemInfoMap": {"9": {"m_item_id": "303", "m_value1": 40, "isValidToSell": true},
        "8": {"m_item_id": "302", "m_value1": 40, "isValidToSell": true}, "7": {"m_item_id": "304", "m_value1": 5, "isValidToSell": false}}})");
    // 301 is listed because it is worn, 303 because it is sold. 302 drops out for its missing art,
    // and 304 isn't valid to sell, which leaves type 101 without a list.
    const auto lists = AvatarController::getAllATypeAndSellItemsInStore();
    ASSERT_EQ(lists.size(), 1u);
    EXPECT_EQ(lists.at(100), (std::vector{301, 303}));
    EXPECT_EQ(AvatarController::getSellPrice(303), 40);
    // A skin that isn't on sale has the price 999999, not 0, so it can't pass for free.
    EXPECT_EQ(AvatarController::getSellPrice(301), 999999);
}

TEST_F(SkinsTest, TheWardrobeBeginsWithTheClassicLookAndWhatIsWorn) {
    set("AvatarController", R"({"skins": {
        "301": {"getAvatarType": 100, "getStatusId": 1, "getName": "a"}, "302": {"getAvatarType": 100, "getStatusId": 2, "getName": "b"},
        "303": {"getAvatarType": 100, "getStatusId": 3, "getName": "c"}, "304": {"getAvatarType": 100, "getStatusId": 4, "getName": "d"},
        "305": {"getAvatarType": 100, "getStatusId": 5, "getName": "e"}, "306": {"getAvatarType": 106, "getStatusId": 6, "getName": "f"}},
        "worn": {"100": "301"},
        "wardrobe": [{"status": 2, "endTime": 1000000}, {"status": 3, "endTime": 1000001}, {"status": 4, "endTime": -1}]})");
    set("GlobalData", R"({"getEndTimeByStatus": {"1": 1900000000}})");
    host.setConfig({{"goods", Dictionary{{"305", Dictionary{{"name", "e"}}}}}});
    host.setItems({{"305", 2}});
    set("ToolController",
        R"({"m_SellItemInfoMap": {"9": {"m_item_id": "306", "m_value1": 40, "isValidToSell": true}}})");

    // Nothing of type 106 is owned, so the wardrobe doesn't know the type. Asking for the store's
    // lists makes it known, and the wardrobe then has an empty list for it.
    EXPECT_FALSE(AvatarController::getAllATypeAndItemsInWardrobe().contains(106));
    AvatarController::getAllATypeAndSellItemsInStore();
    const auto lists = AvatarController::getAllATypeAndItemsInWardrobe();
    // The classic look and the worn 301 lead, then come 304 for good, 303 for a time and 305 from
    // the bag. 302 is missing, as its end at 1000000 is the present moment; 303 ends one later and
    // still counts.
    EXPECT_EQ(text(lists.at(100)), "100p 301t 304p 303t 305b ");
    EXPECT_TRUE(lists.at(106).empty());

    for (const int item : {301, 303, 304, 305}) EXPECT_TRUE(AvatarController::isAlreadyHave(item)) << item;
    // The classic look is listed but not owned, 302 has run out, 306 is merely sold and 999 is
    // unknown.
    for (const int item : {100, 302, 306, 999}) EXPECT_FALSE(AvatarController::isAlreadyHave(item)) << item;
}

TEST_F(SkinsTest, AFaceIsBuiltOnceItsArtIsThere) {
    const std::string before = files::writablePath();
    files::setWritablePath(before + "/faces");
    const std::string art = files::writablePath() + "/dresource/";
    // The folder outlasts the run, so a file from an earlier one would build the face too soon.
    files::remove(art + "skinparticle/ice.config");
    const auto face = AvatarFaceShowView::create("ice");
    host.hudLayer()->addChild(face);
    files::write(art + "skinparticle/ice.config", "nothing here\n");
    // The view looks for its art again within 3.1 seconds. A file that says nothing useful leaves
    // it empty, and it goes on looking.
    wait(3.1);
    EXPECT_TRUE(face->getChildren().empty());

    files::write(art + "skinparticle/body.json", "{}");
    files::write(art + "sk_body.atlas", "-");
    files::write(
        art + "skinparticle/ice.config",
        "skeletoncnt=3\nskeleton1=body,sk_body,idle,10,20\nskeleton2=body,sk_body,idle\nskeleton3=lost,sk_body,idle,5\n"
        "parcnt=2=9\npar1=snow,1,2,0,1\npar2=../../secret,1,2\n");
    wait(3.1);
    const auto& parts = face->getChildren();
    // One skeleton and one particle remain of five entries, the skeleton first. There are no files
    // for lost, and the second particle's name leads out of the folder.
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(dynamic_cast<SkeletonAnimation&>(*parts[0]).getAnimation(), "idle");
    EXPECT_EQ(parts[0]->getPosition(), Vec2());
    EXPECT_EQ(dynamic_cast<Particle&>(*parts[1]).getEffectName(), "snow");
    EXPECT_EQ(parts[1]->getPosition(), (Vec2{-4, 2}));
    files::setWritablePath(before);
}

}  // namespace
