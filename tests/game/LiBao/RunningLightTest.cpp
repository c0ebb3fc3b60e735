// The light of the lucky draw ends on the prize that the server has drawn, in about four seconds.
#include "game/LiBao/SevenDayPay/RunningLight.h"

#include <gtest/gtest.h>

TEST(RunningLightTest, EndsOnThePrizeWhereverItLies) {
    RunningLight light;
    for (int prize = 1; prize <= RunningLight::kSlots; ++prize) {
        int ticks = 0;
        for (light.start(prize); light.isRunning() && ticks < 200; ++ticks) {
            light.tick();
            ASSERT_GE(light.slot(), 1);
            ASSERT_LE(light.slot(), RunningLight::kSlots);
        }
        EXPECT_EQ(light.slot(), prize);
        // 12 to speed up, 41 at full speed, 1 to 10 to the last stretch, and 21 on it.
        EXPECT_GE(ticks, 12 + 41 + 1 + 21);
        EXPECT_LE(ticks, 12 + 41 + 10 + 21);
    }
}
