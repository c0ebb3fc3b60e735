// The feature's own requests for alliance treasures, which no screen sends.
#include "game/alliance/AllianceDailyController.h"

#include "game/alliance/AllianceDailyCell.h"
#include "local/LocalHost.h"
#include "tests/local/LocalHostFixture.h"

namespace {

using alliance::AllianceDailyGetInfo;
using alliance::AllianceDailyQuestInfo;

class AllianceDailyTest : public LocalHostTest {
protected:
    AllianceDailyTest() { start(false); }
};

// Configuration and texts are set before the object is made, since it looks both up as it is
// built.
TEST_F(AllianceDailyTest, TreasureIsDescribedByTheConfiguration) {
    LocalHost::getInstance().setConfig(
        Dictionary{{"daily", Dictionary{{"t1", Dictionary{{"name", "n1"}, {"color", "3"}, {"m_description", "d1"}}}}}});
    LocalHost::getInstance().setTexts(Dictionary{{"n1", "Hoard"}});
    AllianceDailyQuestInfo info(Dictionary{{"taskId", "t1"}});
    EXPECT_EQ(info.nameId, "n1");
    // The configured name is the id of a text: n1 becomes Hoard. There is no text for d1, and the
    // description stays d1.
    EXPECT_EQ(info.name, "Hoard");
    EXPECT_EQ(info.color, "3");
    EXPECT_EQ(info.description, "d1");
    // An update without a task id empties the fields instead of keeping the old ones. The joined
    // text is empty only if all five are.
    info.update({});
    EXPECT_EQ(info.id + info.nameId + info.name + info.color + info.description, "");
}

// A command claims a reply by its name alone. Without params, or with an error, the reply is still
// its own and mustn't be passed on.
TEST_F(AllianceDailyTest, RepliesOfOtherCommandsAreNotClaimed) {
    const auto published = std::make_shared<AllianceDailyGetInfo>(AllianceDailyGetInfo::kPublished);
    EXPECT_FALSE(published->handleReceive({{"cmd", "al.task.get.available"}, {"params", Dictionary()}}));
    EXPECT_TRUE(published->handleReceive({{"cmd", "al.task.get.published"}}));
    EXPECT_TRUE(
        published->handleReceive({{"cmd", "al.task.get.published"}, {"params", Dictionary{{"errorCode", ""}}}}));
}

TEST_F(AllianceDailyTest, PicturesByName) {
    EXPECT_EQ(AllianceDailyCell::getIconPic("134011"), "daily_shortmen.png");
    EXPECT_EQ(AllianceDailyCell::getIconPic("134006"), "daily_pirate.png");
    // An id without a picture of its own gets the same one as 134006.
    EXPECT_EQ(AllianceDailyCell::getIconPic("1"), "daily_pirate.png");
}

}  // namespace
