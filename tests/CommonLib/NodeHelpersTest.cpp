/*
 * Drives the node helpers on a bare scene: calls tied to a node's life, touch tests, list offsets,
 * label scaling, tiled pictures, reduced prices and reward messages. Time moves only when a test
 * steps the Director, so timer counts are exact. The Director and its scheduler are shared by all
 * tests, which is why the scene is taken down after each one.
 */
#include "CommonLib/NodeHelpers.h"

#include "CommonLib/Display.h"
#include "engine/Colors.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "tests/FakeHost.h"

namespace {

class NodeHelpersTest : public HostTest {
protected:
    NodeHelpersTest() { Director::getInstance().runScene(scene); }
    // Runs before the base destructor clears the host, so the scene goes while the fakes are still
    // registered.
    ~NodeHelpersTest() override { Director::getInstance().runScene(nullptr); }
    static void pass(int frames) {
        // A frame is a quarter of a second, so a 0.5 second timer fires every second frame.
        for (int i = 0; i < frames; ++i) Director::getInstance().step(0.25F);
    }

    NodePtr scene = Node::create();
};

}  // namespace

TEST_F(NodeHelpersTest, CallsEndWithTheirNode) {
    const NodePtr node = Node::create();
    scene->addChild(node);
    int once = 0, repeated = 0, frames = 0, replaced = 0;
    performWithDelay(
        node.get(), [&] { ++once; }, 0.5F);
    schedule(
        node.get(), [&] { ++repeated; }, 0.5F);
    scheduleUpdate(node.get(), [&](float) { ++replaced; });
    // A node has one update callback: this one takes the place of the line before, whose count
    // stays 0.
    scheduleUpdate(node.get(), [&](float) { ++frames; });
    // Eight frames are two seconds: the repeated call comes at 0.5, 1, 1.5 and 2, the delayed one
    // just once.
    pass(8);
    EXPECT_EQ(once, 1);
    EXPECT_EQ(repeated, 4);
    EXPECT_EQ(replaced, 0);
    EXPECT_GE(frames, 7);
    node->removeFromParent();
    const int before = frames;
    pass(4);
    EXPECT_EQ(repeated, 4);
    EXPECT_EQ(frames, before);
}

TEST_F(NodeHelpersTest, TimersOfTheirOwnEndWithTheirOwner) {
    Scheduler& scheduler = Director::getInstance().scheduler();
    // The scheduler may already hold timers, so the end of the test compares with this count and
    // not with zero.
    const int others = scheduler.count();
    auto owner = std::make_shared<Object>();
    int ticks = 0;
    scheduleScriptFunc(
        owner.get(), [&] { ++ticks; }, 0.25F);
    // Without an owner nothing ends this timer but its own id.
    const int free = scheduleScriptFunc(
        nullptr, [&] { ++ticks; }, 0.25F);
    pass(1);
    EXPECT_EQ(ticks, 2);
    unscheduleScriptFunc(free);
    // An id of 0 is accepted and ends nothing.
    unscheduleScriptFunc(0);
    owner.reset();
    pass(2);
    EXPECT_EQ(ticks, 2);
    EXPECT_EQ(scheduler.count(), others);
}

TEST_F(NodeHelpersTest, Taps) {
    // The finger may move 18 from where it began: 118 and 82 are both exactly 18 away from 100,
    // while 119 is one too far.
    EXPECT_TRUE(isTouchTriggered(118, 82, Vec2{100, 100}));
    EXPECT_FALSE(isTouchTriggered(119, 100, Vec2{100, 100}));
    // With a plain number as the start only y is compared, so x may be 500.
    EXPECT_TRUE(isTouchTriggered(500, 118, 100));
    EXPECT_FALSE(isTouchTriggered(100, 111, Vec2{100, 100}, 10));

    const NodePtr node = Node::create();
    node->setContentSize(10, 10);
    EXPECT_FALSE(isTouchInside(node.get(), 5, 5)) << "without a parent";
    EXPECT_FALSE(isTouchInside(nullptr, 5, 5));
    scene->setPosition(100, 0);
    scene->addChild(node);
    // The touch is in world coordinates: the scene stands at 100, so the node covers 100 to 110
    // across.
    EXPECT_TRUE(isTouchInside(node.get(), 105, 5));
    EXPECT_FALSE(isTouchInside(node.get(), 5, 5));
}

TEST_F(NodeHelpersTest, AListComesBackIntoItsRange) {
    const auto list = ScrollView::create({100, 100});
    scene->addChild(list);
    list->setScrollSize({100, 300});
    // A view of 100 over a content of 300 may be offset from -200 to 0; what lies outside goes to
    // the nearer end, so -250 becomes -200 and 30 becomes 0.
    const std::pair<float, float> cases[] = {{-200, -200}, {-100, -100}, {0, 0}, {-250, -200}, {30, 0}};
    for (const auto& [from, to] : cases) {
        list->getContainer()->setPosition(0, from);
        checkTableViewOffsetRange(list.get());
        EXPECT_EQ(list->getContentOffset().y, to) << from;
    }
}

TEST_F(NodeHelpersTest, LabelsAreNarrowedToFit) {
    // The label is 200 wide, so a width of 150 allows 150 / 200 = 0.75. The result is the smaller
    // of that and the vertical scale, with the sign of the horizontal one, so a mirrored label
    // stays mirrored.
    const std::tuple<float, float, float, float> cases[] = {
        {1, 1, 150, 0.75F}, {1, 0.5F, 150, 0.5F}, {-1, 1, 150, -0.75F}, {1, 1, 250, 1}};
    for (const auto& [scaleX, scaleY, width, result] : cases) {
        const NodePtr label = Node::create();
        label->setContentSize(200, 20);
        label->setScale(scaleX, scaleY);
        setMaxScaleXByWidth(label.get(), width);
        EXPECT_FLOAT_EQ(label->getScaleX(), result);
    }
}

TEST_F(NodeHelpersTest, APictureIsTiledDownwards) {
    float tall = 40;
    host("CCLoadSprite").answers["createSprite"] = [&](const Values&) {
        const auto sprite = std::make_shared<Sprite>();
        sprite->setContentSize({20, tall});
        return Value(sprite);
    };
    // Pictures 40 high need three copies to cover 100, the last at -80. A picture without height
    // gives no copies instead of an endless row.
    const std::tuple<float, float, std::size_t> cases[] = {{40, 100, 3}, {40, 0, 0}, {0, 100, 0}};
    for (const auto& [size, height, copies] : cases) {
        tall = size;
        const NodePtr node = Node::create();
        addWrapSprite(node.get(), "rope.png", height);
        EXPECT_EQ(node->getChildren().size(), copies);
        EXPECT_EQ(copies ? node->getChildren().back()->getPositionY() : -80, -80);
    }
}

TEST_F(NodeHelpersTest, ALabelHasOneReducedPrice) {
    host("CCLoadSprite").answers["createSprite"] = [](const Values&) { return Value(std::make_shared<Sprite>()); };
    const auto label = Label::create("1000", 20);
    scene->addChild(label);
    setLabelReduce(label.get(), Reduced::None);
    EXPECT_EQ(scene->getChildren().size(), 1U);
    setLabelReduce(label.get(), Reduced::Right, 900);
    setLabelReduce(label.get(), Reduced::Right, 800, false);
    ASSERT_EQ(scene->getChildren().size(), 2U);
    // The price sits in a holder beside the label, found by its tag under the label's parent; the
    // second call replaced the first, so 800 is shown and not 900.
    const auto* price = static_cast<Label*>(scene->getChildByTag(85713)->getChildByTag(2));
    EXPECT_EQ(price->getString(), "800");
    EXPECT_EQ(price->getColor(), colors::kRed);
    EXPECT_FLOAT_EQ(price->getPositionX(), label->getContentSize().width * 0.5F + 10);
    setLabelReduce(label.get(), Reduced::None);
    EXPECT_EQ(scene->getChildren().size(), 1U);
}

TEST_F(NodeHelpersTest, ReceivedRewardsAreAnnounced) {
    FakeObject& notes = host("CCSafeNotificationCenter");
    FakeObject& utils = host("CCCommonUtilsForLua");
    FakeObject& port = host("PortActController");
    host("RewardController").answers["retReward"] = [](const Values&) { return Value("3 swords"); };
    // An empty list of rewards stays silent.
    createTableFlyReward({});
    EXPECT_TRUE(notes.calls.empty() && port.calls.empty());
    createTableFlyReward({Dictionary{{"type", 7}}});
    EXPECT_EQ(port.calls.at(0).second[1], Value(true));
    EXPECT_EQ(utils.calls.at(0).second[2].text(), "3 swords");
    EXPECT_EQ(notes.calls.at(0).second[0].text(), "msg_refreash_tool_data");
}
