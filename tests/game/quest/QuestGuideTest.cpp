// The tutorial's steps on the quest list, which ask the open screen for a node to point at.
#include "CommonLib/Screens.h"
#include "CommonLib/global_func.h"
#include "client/Stage.h"
#include "host/PopupViewController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class QuestGuideTest : public LocalHostTest {
protected:
    QuestGuideTest() { start(true); }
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
