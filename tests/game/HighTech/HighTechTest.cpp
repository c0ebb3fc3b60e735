// What others may ask of the advanced research.
#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/Files.h"
#include "game/HighTech/HighTechController.h"
#include "local/LocalHost.h"

TEST(HighTech, TellsHowFarTheRunningResearchIsAndWhatANextLevelWaitsFor) {
    files::setDataPath("data");
    Game::getInstance().start({}, true);
    Game::getInstance().wait(1);
    // With no research running the share is 1, not 0.
    EXPECT_EQ(sciences().getCurResearchingPro(), 1) << "nothing runs";

    const HighTechData& mortar = *sciences().getScienceDataById(772112);
    ASSERT_TRUE(mortar.isAllConditionOK());
    EXPECT_GT(mortar.getNextPowerBuff(), 0);
    ASSERT_TRUE(sciences().startResearchHightech(mortar.getId()));
    // About half of the research, which therefore takes roughly 76 in all.
    Game::getInstance().wait(38);
    EXPECT_NEAR(sciences().getCurResearchingPro(), 0.5, 0.05);

    // What is no requirement is no hindrance.
    for (const auto& [id, research] : sciences().getHighTechInfo()) {
        for (const auto& [needed, level] : research.getUpScienceCondition())
            EXPECT_EQ(research.isThisScienceOk(needed), sciences().isHaveScienceByScienceIdLevel(needed, level)) << id;
        // A research is not among its own requirements, so asking about its own id must give true.
        EXPECT_TRUE(research.isThisScienceOk(id));
    }

    LocalHost& host = LocalHost::getInstance();
    // Game and host are single instances that outlive this test, so controllers, connection and
    // features are reset for whatever runs next in the process.
    host.fireEvent("purge_controller");
    host.stop();
    host.features = {};
}
