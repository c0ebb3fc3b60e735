// Buttons, sliders and edit boxes, worked as a player does.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"

namespace {

// Runs an empty scene on the shared director, so that touches sent to its dispatcher reach
// whatever a test adds to the scene.
class ControlTest : public testing::Test {
protected:
    void SetUp() override { Director::getInstance().runScene(scene); }
    void TearDown() override {
        Director::getInstance().runScene(nullptr);
        // The next test's first tap isn't the second half of a double one.
        Director::getInstance().step(1);
    }
    // Leaves finger 1 down; the test has to end or cancel the touch itself.
    void press(Vec2 at) { touches.began(1, at); }
    void tap(Vec2 at) {
        touches.began(1, at);
        touches.ended(1, at);
    }

    std::shared_ptr<Layer> scene = Layer::create();
    TouchDispatcher& touches = Director::getInstance().touches();
};

// The position is the button's middle: at (100, 100) it reaches from 50 to 150 across and from 80
// to 120 upwards.
std::shared_ptr<Button> addButton(Node& parent, Vec2 at) {
    auto button = Button::create("Go", 20, "", {100, 40});
    button->setPosition(at);
    parent.addChild(button);
    return button;
}

TEST_F(ControlTest, ButtonTellsEachPhaseOfATouch) {
    const auto button = addButton(*scene, {100, 100});
    std::vector<int> events;
    button->addHandler(~0, [&](Node* sender, int event) {
        EXPECT_EQ(sender, button.get());
        events.push_back(event);
    });
    press({100, 100});
    EXPECT_EQ(button->getState(), ControlState::Highlighted);
    // 300 is beyond the edge at 150, so this one move sends both kTouchDragExit and
    // kTouchDragOutside. The way back sends the enter and the inside event.
    touches.moved(1, {300, 100});
    EXPECT_EQ(button->getState(), ControlState::Normal);
    touches.moved(1, {100, 100});
    touches.ended(1, {100, 100});
    EXPECT_EQ(events, (std::vector<int>{kTouchDown, kTouchDragExit, kTouchDragOutside, kTouchDragEnter,
                                        kTouchDragInside, kTouchUpInside}));

    events.clear();
    press({100, 100});
    touches.ended(1, {300, 100});
    press({100, 100});
    touches.cancelled(1, {100, 100});
    EXPECT_EQ(events, (std::vector<int>{kTouchDown, kTouchUpOutside, kTouchDown, kTouchCancel}));
}

TEST_F(ControlTest, WhatChangesUnderTheFingerByItselfIsNotPressed) {
    const auto button = addButton(*scene, {100, 100});
    int pressed = 0;
    button->addHandler(kTouchUpInside, [&](Node*, int) { ++pressed; });
    // Holds taps back for a while: at 0 and at 0.4 seconds nothing is pressed, while at 0.4 + 0.2
    // = 0.6 seconds both taps count.
    underFinger::changedByItself(*scene);
    tap({100, 100});
    Director::getInstance().step(0.4F);
    tap({100, 100});
    EXPECT_EQ(pressed, 0);
    Director::getInstance().step(0.2F);
    tap({100, 100});
    tap({100, 100});
    EXPECT_EQ(pressed, 2);
}

/// The second half of a double tap falls on what the first half has brought.
TEST_F(ControlTest, WhatATapBringsIsNotPressedByItsSecondHalf) {
    // brings is run by the first press. seconds is the time until the second tap, way is how far
    // from the first one it falls, and isPressed tells whether it counts.
    struct Case {
        const char* name;
        std::function<void(Button& button, Label& beside)> brings;
        bool isPressed;
        float seconds = 0.2F;
        Vec2 way = {0, 0};
    };
    const auto renames = [](Button& button, Label&) { button.setTitle("Pay"); };
    // Other words hold the second tap back after 0.2 seconds, but not after 0.6 or when it falls
    // 30 units further on. Other figures among the same words, "Raise 5" and "Raise 12.5K (1d
    // 02:00)", make no difference, while a label on the button that turns from "Free" to "50"
    // does.
    const Case cases[] = {
        {"the same", [](Button&, Label&) {}, true},
        {"other words", renames, false},
        {"other words, seen", renames, true, 0.6F},
        {"other words, aimed at", renames, true, 0.2F, {30, 0}},
        {"other figures", [](Button& button, Label&) { button.setTitle("Raise 12.5K (1d 02:00)"); }, true},
        {"no longer free", [](Button&, Label& beside) { beside.setString("50"); }, false},
        {"another button",
         [](Button& button, Label&) {
             // The new button has the old title and place but a name of its own. It passes its
             // press on to the first one, so that a tap that gets through would be counted.
             button.setVisible(false);
             auto other = Button::create("Raise 5", 20, "", {100, 40});
             other->setName("m_payBtn");
             other->setPosition(button.getPosition());
             other->addHandler(kTouchUpInside, [&button](Node*, int) { button.send(kTouchUpInside); });
             button.getParent()->addChild(other);
         },
         false},
        {"another screen",
         [](Button& button, Label&) {
             // Added to the scene and so above the button's whole screen. It accepts a touch
             // anywhere and would pass the tap on to the same counter.
             auto popup = TouchLayer::create({640, 1136});
             popup->began = [](Vec2) { return true; };
             popup->tapped = [&button](Vec2) { button.send(kTouchUpInside); };
             button.getParent()->getParent()->addChild(popup);
         },
         false},
    };
    for (const Case& c : cases) {
        const auto screen = TouchLayer::create({640, 1136});
        scene->addChild(screen);
        const auto button = addButton(*screen, {100, 100});
        button->setTitle("Raise 5");
        const auto beside = Label::create("Free");
        beside->setPosition(100, 90);
        screen->addChild(beside, 1);
        int pressed = 0;
        button->addHandler(kTouchUpInside, [&](Node*, int) {
            // Only the first press changes the screen; the second is just counted.
            if (++pressed == 1) c.brings(*button, *beside);
        });
        tap({80, 100});
        Director::getInstance().step(c.seconds);
        tap(Vec2{80, 100} + c.way);
        EXPECT_EQ(pressed, c.isPressed ? 2 : 1) << c.name;
        scene->removeAllChildren();
        // Long enough for the next case to begin with a first tap, not with the second half of
        // this one.
        Director::getInstance().step(1);
    }
}

TEST_F(ControlTest, SecondFingerPressesNothingMore) {
    const auto buy = addButton(*scene, {100, 100});
    const auto other = addButton(*scene, {100, 200});
    std::shared_ptr<Layer> question;
    int asked = 0;
    for (const auto& button : {buy, other}) {
        button->addHandler(kTouchUpInside, [&](Node*, int) {
            ++asked;
            question = Layer::create();
            question->setTouchEnabled(true);
            scene->addChild(question, 1);
        });
    }
    touches.began(1, {100, 100});
    touches.began(2, {104, 100});
    touches.began(3, {100, 200});
    touches.ended(2, {104, 100});
    EXPECT_EQ(asked, 0) << "on the same button";
    // Opens the question while finger 3 still rests on the other button, so the end of that finger
    // presses nothing.
    touches.ended(1, {100, 100});
    touches.ended(3, {100, 200});
    EXPECT_EQ(asked, 1) << "below what has opened";
    EXPECT_EQ(other->getState(), ControlState::Normal);
    // Presses begun after a question has opened do count: the first tap opens another one, and the
    // second still brings asked to 1 + 2 = 3.
    question->removeFromParent();
    tap({100, 200});
    tap({100, 100});
    EXPECT_EQ(asked, 3);
}

TEST_F(ControlTest, HandlersGetOnlyTheEventsTheyNamed) {
    const auto button = addButton(*scene, {100, 100});
    int clicks = 0;
    button->addHandler(
        kTouchUpInside, [&](Node*, int) { ++clicks; }, "onClick");
    tap({100, 100});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button->getHandlerName(), "onClick");

    button->setEnabled(false);
    tap({100, 100});
    // Enabled again, so that being hidden is the one reason left for the tap to do nothing.
    button->setEnabled(true);
    button->setVisible(false);
    tap({100, 100});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlTest, HandlerMayCloseItsScreen) {
    auto screen = Layer::create();
    scene->addChild(screen);
    const std::weak_ptr<Button> button = addButton(*screen, {100, 100});
    int after = 0;
    // A bare pointer, since the screen holds the button and the button holds this handler: a
    // shared one would close the circle and the button could not expire. The handler added next
    // must still run and find the button's parent, although this one has removed the screen.
    button.lock()->addHandler(kTouchUpInside, [&, screen = screen.get()](Node*, int) { screen->removeFromParent(); });
    button.lock()->addHandler(kTouchUpInside, [&](Node* sender, int) { after += sender->getParent() != nullptr; });
    screen.reset();
    tap({100, 100});
    EXPECT_EQ(after, 1);
    // What was removed lives on until the next step, which lets the handlers of the running touch
    // finish.
    Director::getInstance().step(0);
    EXPECT_TRUE(button.expired());
}

TEST_F(ControlTest, TitleFollowsTheState) {
    const auto button = addButton(*scene, {100, 100});
    button->setTitleForState("Wait", ControlState::Disabled);
    EXPECT_EQ(button->getTitle(), "Go");
    button->setEnabled(false);
    EXPECT_EQ(button->getTitle(), "Wait");
    EXPECT_EQ(button->getTitleLabel()->getString(), "Wait");
    // The button is still disabled, so this title has to take the place of "Wait".
    button->setTitle("Done");
    EXPECT_EQ(button->getTitle(), "Done");
}

TEST_F(ControlTest, SliderKeepsItsBounds) {
    struct Case {
        double minimum, maximum, set, expected;
    };
    // The last two ranges run backwards, and 12 is still cut to 10. The first entry has to name
    // Case, as the compiler takes the type of the list from it.
    for (const Case& c :
         {Case{0, 10, 5, 5}, {0, 10, 11, 10}, {0, 10, -1, 0}, {3, 3, 8, 3}, {10, 0, 4, 4}, {10, 0, 12, 10}}) {
        const auto slider = Slider::create({220, 20});
        slider->setRange(c.minimum, c.maximum);
        slider->setValue(c.set);
        EXPECT_EQ(slider->getValue(), c.expected) << c.minimum << ".." << c.maximum << " set to " << c.set;
    }
}

TEST_F(ControlTest, SliderFollowsTheFinger) {
    const auto slider = Slider::create({220, 20});
    slider->setPosition(110, 10);
    slider->setRange(1, 11);
    slider->setStep(1);
    scene->addChild(slider);
    int changes = 0;
    slider->addHandler(kValueChanged, [&](Node*, int) { ++changes; });

    // Ten steps on 220 units are about 20 units each, and the middle, 110, stands for 6. Both 113
    // and 114 round to 6, so the first move changes nothing; 600 is past the end and gives 11.
    press({113, 10});
    EXPECT_EQ(slider->value(), 6);
    touches.moved(1, {114, 10});
    EXPECT_EQ(changes, 1);
    touches.moved(1, {600, 10});
    touches.ended(1, {600, 10});
    EXPECT_EQ(slider->value(), 11);
    EXPECT_EQ(changes, 2);

    // With true the value changes without a word to the handlers.
    slider->setValue(4, true);
    EXPECT_EQ(changes, 2);
    slider->setValue(5);
    EXPECT_EQ(changes, 3);

    // In a range that runs backwards the left end is the larger value.
    slider->setRange(11, 1);
    tap({0, 10});
    EXPECT_EQ(slider->value(), 11);
}

TEST_F(ControlTest, EditBoxTakesWhatFits) {
    struct Case {
        const char* name;
        EditBox::Input input;
        int characters;
        bool multiLine;
        std::string typed, expected;
    };
    // A limit of 0 means none. What the kind of input refuses is dropped before characters are
    // counted: "12 ab345678" becomes "12345678" and then its first six. A letter with its accent
    // counts as one, and Number takes the digits 0 to 9 but not the Arabic one. In broken text the
    // stray bytes go while the "(" after one of them stays; that literal is split because \xFF
    // would otherwise take in the b.
    const Case cases[] = {
        {"plain", EditBox::Input::Any, 0, false, "Käse 好", "Käse 好"},
        {"characters, not bytes", EditBox::Input::Any, 3, false, "äöüß", "äöü"},
        {"digits", EditBox::Input::Number, 0, false, "-1a2.5٣", "125"},
        {"masked digits", EditBox::Input::Password, 6, false, "12 ab345678", "123456"},
        {"an address", EditBox::Input::Email, 0, false, "a b@c.de", "ab@c.de"},
        {"an accent of its own", EditBox::Input::Any, 2, false, "e\u0301e\u0301e\u0301", "e\u0301e\u0301"},
        {"one line", EditBox::Input::Any, 0, false, "a\nb\tc", "abc"},
        {"lines", EditBox::Input::Any, 0, true, "a\nb", "a\nb"},
        {"broken text", EditBox::Input::Any, 0, false,
         "a\xC3(\xFF"
         "b\xE4\xBD",
         "a(b"},
    };
    for (const Case& c : cases) {
        const auto box = EditBox::create({200, 40});
        box->setInput(c.input);
        box->setMaxLength(c.characters);
        box->setMultiLine(c.multiLine);
        box->type(c.typed);
        EXPECT_EQ(box->getText(), c.expected) << c.name;
    }
}

TEST_F(ControlTest, EditBoxTellsWhatThePlayerDoes) {
    const auto box = EditBox::create({200, 40});
    const auto other = EditBox::create({200, 40});
    box->setPosition(100, 100);
    other->setPosition(100, 200);
    scene->addChild(box);
    scene->addChild(other);
    std::string log;
    box->began = [&] { log += "began "; };
    box->changed = [&] { log += "changed "; };
    box->ended = [&] { log += "ended "; };
    box->returned = [&] { log += "returned "; };

    // Leaves no trace in the log, which is for what the player does. The erase() below takes back
    // the whole é and not just one of its two bytes.
    box->setText("by code");
    tap({100, 100});
    EXPECT_EQ(EditBox::focused(), box.get());
    box->insert("é");
    box->erase();
    EXPECT_EQ(box->getText(), "by code");
    box->pressReturn();
    EXPECT_EQ(log, "began changed changed ended returned ");

    log.clear();
    tap({100, 100});
    // The focus moves to the other box, which ends the first one as the return key does.
    tap({100, 200});
    EXPECT_EQ(EditBox::focused(), other.get());
    EXPECT_EQ(log, "began ended returned ");
    other->removeFromParent();
    EXPECT_EQ(EditBox::focused(), nullptr);
}

TEST_F(ControlTest, EditBoxShowsTheLastLinesWhileTheyAreTyped) {
    const auto box = EditBox::create({100, 60});
    box->setMultiLine(true);
    box->setPosition(100, 100);
    box->setText("1\n2\n3\n4\n5\n6\n7\n8");
    scene->addChild(box);
    // Gives the lower edge of the drawn text. Below 0 the last of the eight lines hang out of the
    // box; once it is open, the end of the text is moved into view instead.
    const auto foot = [&] {
        Canvas canvas({200, 200});
        box->visit(canvas, {});
        const auto text = std::ranges::find(canvas.items(), DrawItem::Kind::Text, &DrawItem::kind);
        return text == canvas.items().end() ? 0 : text->area.y;
    };
    EXPECT_LT(foot(), 0);
    box->open();
    EXPECT_GE(foot(), 0);
    box->close();
}

}  // namespace
