// What a label counts down to, and what follows it.
#include "game/utility/CountDown.h"

#include <gtest/gtest.h>

#include "engine/Director.h"
#include "engine/Label.h"

namespace {

TEST(CountDownTest, TheSameEndIsToldOnceHoweverOftenTheLabelIsFilled) {
    const auto scene = Node::create();
    const auto label = Label::create();
    scene->addChild(label);
    Director::getInstance().runScene(scene);
    const EndTime past{5, [] { return 10.0; }}, later{7, past.now};
    int told = 0;
    const auto fill = [&](const EndTime& end) {
        countDown(label.get(), end, {}, [&] {
            ++told;
            // As a screen that asks the server, which answers what it knows.
            countDown(label.get(), end, {}, [&] { ++told; });
        });
        for (int frame = 0; frame < 5; ++frame) Director::getInstance().step(0.1f);
    };
    fill(past);
    fill(past);
    EXPECT_EQ(told, 1);
    fill(later);
    EXPECT_EQ(told, 2);
    Director::getInstance().runScene(nullptr);
    Director::getInstance().step(0);
}

}  // namespace
