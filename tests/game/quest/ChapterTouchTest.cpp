// What an item of a chapter is, while the finger rests on its icon.
#include "client/Game.h"
#include "client/Members.h"
#include "client/Stage.h"
#include "engine/Node.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// A press on an item shows its description and the release hides it; a press on a resource leaves
// it hidden throughout.
TEST_F(LocalHostTest, AChaptersItemIsDescribedWhileItIsPressed) {
    Game::getInstance().start({}, true);
    Game::getInstance().wait(1);
    openScreen(*Screens::getInstance().find("ChapterView"), {});
    Game::getInstance().wait(1);
    Node& screen = topmostScreen();
    const Node* place = screen.findByName("m_descNode");
    const Node* icons = screen.findByName("m_iconListNode");
    ASSERT_TRUE(place && icons && !place->getChildren().empty());
    const Node& description = *place->getChildren().front();
    EXPECT_FALSE(description.isVisible());
    // Positions inside the icon list's own node, so they depend on the order and width of its
    // icons.
    constexpr float kItem = 235, kResource = 47, kMiddle = 50;
    TouchDispatcher& touches = Director::getInstance().touches();
    for (const auto& [x, isItem] : {std::pair{kItem, true}, {kResource, false}}) {
        // Touches are dispatched in world coordinates, so the point has to be converted from the
        // list's node first.
        const Vec2 at = icons->convertToWorldSpace({x, kMiddle});
        touches.began(1, at);
        EXPECT_EQ(description.isVisible(), isItem);
        touches.ended(1, at);
        EXPECT_FALSE(description.isVisible());
    }
}

}  // namespace
