/*
 * Checks how Timers catches up after a long gap: a single run() calls what fell due, and each
 * one-time callback sees the clock at its own due time.
 */
#include "local/Timers.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/Director.h"

TEST(TimersTest, WhatWasMissedIsMadeUpForInItsOrderAndOnce) {
    Timers timers;
    std::vector<std::string> done;
    const double start = timers.now();
    timers.scheduleOnce([&] { done.push_back("late"); }, 50);
    timers.schedule([&] { done.push_back("again"); }, 1);
    timers.scheduleOnce(
        [&] {
            EXPECT_EQ(timers.now(), start + 10);
            // The way back is as long as it would have been.
            timers.scheduleOnce([&] { done.push_back("back"); }, 10);
        },
        10);
    Director::getInstance().step(3600);
    timers.run();
    // "back" falls due at 10 + 10 = 20, before "late" at 50. The timer that repeats each second
    // comes last and runs once, not 3600 times.
    EXPECT_EQ(done, (std::vector<std::string>{"back", "late", "again"}));
    timers.run();
    EXPECT_EQ(done.size(), 3U);
}
