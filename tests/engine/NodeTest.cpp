/*
 * Drives nodes through the Director by hand and checks how they enter and leave a scene, keep
 * time, receive touches and place points. Recorder nodes write their callbacks into one log owned
 * by the fixture, and comparing it whole checks the order as well as the number of calls. Since
 * the scene already runs, adding a recorder logs its entry, so touch tests clear the log first.
 * Time is moved with step() and touches are fed to touches(), so no test has to wait.
 */
#include "engine/Node.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/Director.h"

namespace {

class Recorder : public Node {
public:
    Recorder(std::string name, std::vector<std::string>& log) : name_(std::move(name)), log_(log) {}
    void onEnter() override { log_.push_back(name_ + " enters"); }
    void onExit() override {
        log_.push_back(name_ + " exits");
        // By now the node is already being removed, so this asks for the same removal from within
        // it.
        if (closesItself) removeFromParent();
    }
    void onCleanup() override { log_.push_back(name_ + " ends"); }
    // The entry is made before the node decides, so one that turns the touch down still shows as
    // pressed. Returning true claims the touch.
    bool onTouchBegan(float x, float y) override {
        log_.push_back(name_ + " pressed");
        return isPointInside({x, y});
    }
    void onTouchMoved(float, float) override { log_.push_back(name_ + " moved"); }
    void onTouchEnded(float, float) override { log_.push_back(name_ + " released"); }
    void onTouchCancelled(float, float) override { log_.push_back(name_ + " lost"); }
    void onTap(float, float) override { log_.push_back(name_ + " tapped"); }
    void touchEnded(const Touch& touch) override {
        strayed = touch.strayed;
        Node::touchEnded(touch);
    }

    float strayed = 0;
    bool closesItself = false;

private:
    std::string name_;
    std::vector<std::string>& log_;
};

class NodeTest : public ::testing::Test {
protected:
    void SetUp() override { director.runScene(scene); }
    // The scene is taken down while the log still exists: members are destroyed last declared
    // first, so the log would otherwise go before the scene.
    void TearDown() override {
        director.runScene(nullptr);
        // The next test's first tap isn't the second half of a double one.
        director.step(1);
    }

    std::shared_ptr<Recorder> recorder(const std::string& name, Node* parent, int z = 0) {
        auto node = std::make_shared<Recorder>(name, log);
        node->setContentSize(100, 100);
        node->setTouchEnabled(true);
        parent->addChild(node, z);
        return node;
    }

    Director& director = Director::getInstance();
    NodePtr scene = Node::create();
    std::vector<std::string> log;
};

using Log = std::vector<std::string>;

TEST_F(NodeTest, ARemovedNodeLivesToTheEndOfTheFrame) {
    Node* parent = recorder("a", scene.get()).get();
    Node* child = recorder("b", parent).get();
    int calls = 0;
    // The timer's own node is removed with its parent during the call. Both stop running at once,
    // but the objects and the link between them have to last until the call is over.
    child->schedule([&](float) {
        ++calls;
        parent->removeFromParent();
        EXPECT_FALSE(child->isRunning());
        EXPECT_EQ(child->getParent(), parent);
    });
    director.step(0.1f);
    director.step(0.1f);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(log, (Log{"a enters", "b enters", "b exits", "a exits", "a ends", "b ends"}));
}

TEST_F(NodeTest, AScreenMayCloseItselfWhileItLeaves) {
    auto node = recorder("a", scene.get());
    node->closesItself = true;
    node->removeFromParent();
    // One exit and one end show that the removal asked for in onExit wasn't carried out a second
    // time.
    EXPECT_EQ(log, (Log{"a enters", "a exits", "a ends"}));
    EXPECT_TRUE(scene->getChildren().empty());
}

TEST_F(NodeTest, WhatStartsInTheSceneEndsWhenTheNodeLeavesIt) {
    auto node = recorder("a", scene.get());
    int calls = 0, exits = 0;
    // The second visit is the real check: a timer left over from the first would bring the calls
    // to 3, not 2, and a kept exit function would do the same to the exits.
    for (int visit = 1; visit <= 2; ++visit) {
        node->scheduleInScene([&](float) { ++calls; });
        node->atExit([&] { ++exits; });
        director.step(0.1f);
        EXPECT_EQ(calls, visit) << "one timer a visit";
        scene->takeChild(node.get());
        EXPECT_EQ(exits, visit);
        scene->addChild(node);
    }
}

TEST_F(NodeTest, ActionsKeepTheirTimeAcrossFrames) {
    auto node = recorder("a", scene.get());
    std::vector<double> calls;
    const double start = director.now();
    node->runAction(actions::repeat(
        actions::sequence({actions::delay(0.5f), actions::call([&] { calls.push_back(director.now() - start); })}), 3));
    node->runAction(actions::sequence({actions::moveBy(1, {100, 0}), actions::moveTo(0, {5, 5})}));
    // 45 frames make 1.5 seconds, the time of the third call. The tolerance of 0.04 is little more
    // than one frame, so time lost at each repetition would show.
    for (int frame = 0; frame < 45; ++frame) director.step(1.0f / 30);
    ASSERT_EQ(calls.size(), 3u);
    EXPECT_NEAR(calls[2], 1.5, 0.04);
    EXPECT_EQ(node->getPosition(), (Vec2{5, 5}));
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

TEST_F(NodeTest, AnEndlessRepetitionThatTakesNoTimeRunsOnceAFrame) {
    auto node = recorder("a", scene.get());
    int calls = 0;
    // Repeating until the frame's time is used up would never end here, as the action uses none.
    node->runAction(actions::repeatForever(actions::call([&] { ++calls; })));
    director.step(0.1f);
    director.step(0.1f);
    EXPECT_EQ(calls, 2);
}

TEST_F(NodeTest, TouchesGoToTheFrontmostClaimer) {
    recorder("back", scene.get());
    auto front = recorder("front", scene.get(), 1);
    // Its priority puts this node ahead of the others although its z order is the lowest. As it
    // doesn't swallow, the touch goes on to front, which does, so back hears nothing.
    auto first = recorder("first", scene.get(), -5);
    first->setTouchPriority(-1);
    first->setSwallowsTouches(false);
    log.clear();

    director.touches().began(1, {50, 50});
    director.touches().moved(1, {60, 50});
    // Hiding a node doesn't take away a touch it has claimed: front is still told of the cancel.
    // The next touch passes it by and reaches back.
    front->setVisible(false);
    director.touches().cancelled(1, {60, 50});
    EXPECT_EQ(log, (Log{"first pressed", "front pressed", "first moved", "front moved", "first lost", "front lost"}));

    log.clear();
    director.touches().began(1, {50, 50});
    EXPECT_EQ(log, (Log{"first pressed", "back pressed"}));
    director.touches().cancelAll();
}

TEST_F(NodeTest, AFollowingParentTakesTheTouchOver) {
    auto list = recorder("list", scene.get());
    list->setFollowsChildTouches(true);
    recorder("button", list.get());
    log.clear();
    director.touches().began(1, {50, 50});
    // The button loses the touch and the list gets the rest of it, including the tap.
    director.touches().takeOver(1, *list);
    director.touches().moved(1, {60, 50});
    director.touches().ended(1, {60, 50});
    EXPECT_EQ(log,
              (Log{"button pressed", "list pressed", "button lost", "list moved", "list released", "list tapped"}));
}

TEST_F(NodeTest, NobodyHitsWhatIsFlattened) {
    recorder("a", scene.get());
    const auto unfolding = recorder("b", scene.get());
    unfolding->setPosition(500, 500);
    // A width of 0 can't be undone when the touch is turned into the node's own coordinates. The
    // node is still asked first, as it was added last, but has to say no so that the touch reaches
    // the one behind.
    unfolding->setScale(0, 1);
    log.clear();
    director.touches().began(1, {50, 50});
    director.touches().ended(1, {50, 50});
    EXPECT_EQ(log, (Log{"b pressed", "a pressed", "a released", "a tapped"}));
}

// What counts for a tap is the distance at release, while strayed keeps the largest distance on
// the way: going 40 away and back is a tap with strayed 40, ending 11 away is none.
TEST_F(NodeTest, ATapEndsWhereItBegan) {
    auto node = recorder("a", scene.get());
    struct {
        const char* name;
        std::vector<Vec2> way;
        bool tap;
        float strayed;
    } const cases[] = {
        {"still", {}, true, 0},
        {"trembling", {{55, 54}, {50, 59}}, true, 9},
        {"away", {{50, 61}}, false, 11},
        {"away and back", {{90, 50}, {50, 50}}, true, 40},
    };
    for (const auto& c : cases) {
        log.clear();
        director.touches().began(1, {50, 50});
        for (const Vec2 at : c.way) director.touches().moved(1, at);
        director.touches().ended(1, c.way.empty() ? Vec2{50, 50} : c.way.back());
        EXPECT_EQ(std::count(log.begin(), log.end(), "a tapped"), c.tap) << c.name;
        EXPECT_EQ(node->strayed, c.strayed) << c.name;
    }
}

TEST_F(NodeTest, PlacesPointsThroughAnchorScaleAndRotation) {
    auto node = recorder("a", scene.get());
    node->setAnchorPoint(0.5f, 0.5f);
    node->setPosition(200, 100);
    node->setScale(2);
    // The size of 100 doubled gives 200 around the anchor at 200,100, so the box starts at 100,0.
    EXPECT_EQ(node->getBoundingBox(), (Rect{100, 0, 200, 200}));
    node->setRotation(90);
    const Vec2 corner = node->convertToWorldSpace({0, 0});
    // Turning is clockwise: the corner lies 100 left of and 100 below the anchor, and a quarter
    // turn takes it to 100 left and 100 above, which is 100,200.
    EXPECT_NEAR(corner.x, 100, 0.01);
    EXPECT_NEAR(corner.y, 200, 0.01);
    const Vec2 back = node->convertToNodeSpace(corner);
    EXPECT_NEAR(back.x, 0, 0.01);
    EXPECT_NEAR(back.y, 0, 0.01);

    // Its right side rises, its upright lines stay upright.
    node->setRotation(0);
    // At 45 degrees a point rises by its distance to the right of the anchor, here 100 with the
    // scale of 2: the foot goes from 0 to 100, the head from 200 to 300.
    node->setSkewY(45);
    const Vec2 foot = node->convertToWorldSpace({100, 0}), head = node->convertToWorldSpace({100, 100});
    EXPECT_NEAR(foot.y, 100, 0.01);
    EXPECT_NEAR(head.x, foot.x, 0.01);
    EXPECT_NEAR(head.y, 300, 0.01);
}

}  // namespace
