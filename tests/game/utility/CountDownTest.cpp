// What a label counts down to, and what follows it.
#include "game/utility/CountDown.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

#include "CommonLib/Format.h"
#include "engine/Director.h"
#include "engine/Label.h"

namespace {

// Whole seconds let the recorded times be compared exactly, however the frames fall.
double clockOfWholeSeconds() { return std::floor(Director::getInstance().now()); }

TEST(CountDownTest, TheSameEndIsToldOnceHoweverOftenTheLabelIsFilled) {
    const auto scene = Node::create();
    const auto label = Label::create();
    scene->addChild(label);
    Director::getInstance().runScene(scene);
    // Both ends already lie behind the fixed clock of 10. They differ only in their value, which
    // is what makes the second one news.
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

TEST(CountDownTest, WhatComesNextIsAskedAgainOnceTheSecondOfTheEndIsOver) {
    const auto scene = Node::create();
    const auto label = Label::create();
    scene->addChild(label);
    Director::getInstance().runScene(scene);
    const double start = clockOfWholeSeconds();
    std::vector<double> told;
    // Each period takes three seconds, and begins anew once its last one is over.
    const std::function<void()> fill = [&] {
        // At second 3 this still gives period 1, whose end has just been told. Only at second 4
        // does ceil(4 / 3) = 2 move the end to 6, hence the pairs 3, 4 and 6, 7.
        const double period = std::max(1.0, std::ceil((clockOfWholeSeconds() - start) / 3));
        countDown(label.get(), {start + 3 * period, clockOfWholeSeconds}, {}, [&] {
            told.push_back(clockOfWholeSeconds() - start);
            fill();
        });
    };
    fill();
    // 7.5 seconds in all, so the end at 9 is still ahead and on the label.
    for (int frame = 0; frame < 75; ++frame) Director::getInstance().step(0.1f);
    EXPECT_EQ(told, (std::vector<double>{3, 4, 6, 7}));
    EXPECT_EQ(label->getString(), format_time(start + 9 - clockOfWholeSeconds()));
    // The callbacks refer to locals of this test, so the scene goes before they do.
    Director::getInstance().runScene(nullptr);
    Director::getInstance().step(0);
}

}  // namespace
