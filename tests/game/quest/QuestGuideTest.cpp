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
    const ScreenRow& row = *Screens::getInstance().find("QuestMainView");
    openScreen(row, {});
    wait(1);
    ASSERT_TRUE(getGuideNodeByKey("AC_normal"));
    // The step waits for those, too, who leave the list and come back.
    host.closeAll();
    const NodePtr screen = openScreen(row, {});
    wait(1);
    const Node* list = screen->findByName("m_listContainer");
    ASSERT_TRUE(list);
    tapMiddleOf(*list);
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), screen);
    wait(0.5);
    tapMiddleOf(*list);
    EXPECT_NE(PopupViewController::getCurrentPopupView(), screen);
}

}  // namespace
