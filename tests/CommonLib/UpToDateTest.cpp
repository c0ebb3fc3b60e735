/*
 * Checks the two ways in which a page asks again for its data: when it doesn't know something, and
 * when an end has passed. The conditions read local variables that the test changes between steps
 * of the Director's clock.
 */
#include "CommonLib/UpToDate.h"

#include "engine/Director.h"
#include "engine/Node.h"
#include "tests/FakeHost.h"

namespace {

class UpToDateTest : public HostTest {
protected:
    UpToDateTest() {
        Director::getInstance().runScene(Node::create());
        Director::getInstance().getScene()->addChild(page);
    }
    ~UpToDateTest() override { Director::getInstance().runScene(nullptr); }
    static void pass(int seconds) {
        for (int i = 0; i < 4 * seconds; ++i) Director::getInstance().step(0.25F);
    }

    NodePtr page = Node::create();
    int asked = 0;
};

TEST_F(UpToDateTest, APageAsksOnceForWhatItDoesNotKnow) {
    bool isKnown = false;
    askUntilKnown(
        page.get(), [&] { return isKnown; }, [&] { ++asked; });
    pass(100);
    EXPECT_EQ(asked, 1);
    // Knowing the answer for a while arms the question again, so forgetting it leads to a second
    // one.
    isKnown = true;
    pass(2);
    isKnown = false;
    pass(2);
    EXPECT_EQ(asked, 2) << "it was forgotten";
}

TEST_F(UpToDateTest, APageFollowsAnEndUntilItHasAnother) {
    double now = 0, end = 10;
    followEnd(
        page.get(), [&] { return end <= now; }, [&] { ++asked; });
    pass(5);
    EXPECT_EQ(asked, 0);
    now = 10;
    pass(2);
    EXPECT_EQ(asked, 1);
    // The end is still past, so the page repeats its question after a pause.
    pass(6);
    EXPECT_EQ(asked, 2) << "the answer still told the old end";
    end = 100;
    pass(60);
    EXPECT_EQ(asked, 2);
    now = 100;
    pass(2);
    EXPECT_EQ(asked, 3);
}

}  // namespace
