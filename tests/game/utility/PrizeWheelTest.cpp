// Where a wheel comes to rest.
#include "game/utility/PrizeWheel.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/Director.h"

namespace {

TEST(PrizeWheelTest, RunsOutToItsPrizeWithoutAJump) {
    for (const float frame : {0.1f, 1 / 30.0f, 1 / 60.0f}) {
        const auto scene = Node::create(), turning = Node::create();
        scene->addChild(turning);
        const auto wheel = PrizeWheel::create(*scene, *turning, *scene);
        ASSERT_TRUE(wheel);
        Director::getInstance().runScene(scene);
        wheel->runsOut = true;
        wheel->showPrizes({});
        bool hasStopped = false;
        wheel->stopped = [&] { hasStopped = true; };
        wheel->spin();
        wheel->stopAt(4);
        float jump = 0;
        // The cap ends the loop if stopped is not called: 1000 frames are 100 seconds at 0.1 each
        // and about 17 at 1/60.
        for (int frames = 0; frames < 1000 && !hasStopped; ++frames) {
            const float before = turning->getRotation();
            Director::getInstance().step(frame);
            // Overwritten in each frame, so after the loop it holds the turn of the last frame
            // alone, where a wheel put straight onto its prize would show a jump.
            jump = std::fabs(turning->getRotation() - before);
        }
        EXPECT_TRUE(hasStopped);
        EXPECT_FLOAT_EQ(turning->getRotation(), 120);
        EXPECT_LT(jump, 5) << frame;
        // Takes this pass's scene from the shared director before the next frame length builds its
        // own.
        Director::getInstance().runScene(nullptr);
        Director::getInstance().step(0);
    }
}

}  // namespace
