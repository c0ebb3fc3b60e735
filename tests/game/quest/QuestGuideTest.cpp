// The tutorial's steps on the quest list, which ask the open screen for a node to point at.
#include "CommonLib/Screens.h"
#include "CommonLib/global_func.h"
#include "client/Stage.h"
#include "engine/Node.h"
#include "host/PopupViewController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class QuestGuideTest : public LocalHostTest {
protected:
    QuestGuideTest() { start(true); }

    void tapMiddleOf(const Node& node) {
        const Size size = node.getContentSize();
        const Vec2 at = node.convertToWorldSpace({size.width / 2, size.height / 2});
        TouchDispatcher& touches = Director::getInstance().touches();
        touches.began(1, at);
        touches.ended(1, at);
        wait(0.1);
    }
};

TEST_F(QuestGuideTest, ATapOnTheListEndsItsStepAndOpensNothing) {
    const NodePtr screen = openScreen(*Screens::getInstance().find("QuestMainView"), {});
    wait(1);
    const Node* list = getGuideNodeByKey("AC_normal");
    ASSERT_TRUE(list);
    tapMiddleOf(*list);
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), screen);
    tapMiddleOf(*list);
    EXPECT_NE(PopupViewController::getCurrentPopupView(), screen);
}

}  // namespace
