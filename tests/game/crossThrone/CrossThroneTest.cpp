// The war for the empire's throne.
#include "game/crossThrone/CrossThroneManager.h"
#include "tests/local/LocalHostFixture.h"

namespace {

using CrossThroneTest = LocalHostTest;

TEST_F(CrossThroneTest, TheEmpireHasItsOwnTimes) {
    CrossThroneManager wars;
    EXPECT_EQ(wars.getEmpireState(), CROSSTHRONE_PEACE_STATE) << "nothing is told yet";
    // The times are in seconds, ten apart, so each phase has its own stretch.
    wars.takeWars({{"empire", Dictionary{{"empireStartTime", 1000},
                                         {"empireReadyTime", 1010},
                                         {"empireEndTime", 1020},
                                         {"empireItemId", 7},
                                         {"lastEmpireId", "u"},
                                         {"lastEmpireName", "Ann"},
                                         {"kingdom", "12"}}}});
    // The name shown is put together from the kingdom's number and the ruler's name.
    EXPECT_EQ(wars.getEmpireName(), "#12Ann");
    EXPECT_EQ(wars.getEmpireItemId(), 7);
    // The clock counts in whole seconds. At 1010.9 it is still second 1010, which belongs to the
    // preparation, and the battle starts with 1011. The second of the end, 1020, is a pause of its
    // own without a picture, and from 1021 on there is peace again.
    struct {
        double now;
        CrossThroneState state;
        const char* picture;
    } const moments[] = {
        {999.9, CROSSTHRONE_PEACE_STATE, "allianceHelpAll.png"},
        {1000, CROSSTHRONE_READY_STATE, "al_order_icon.png"},
        {1010.9, CROSSTHRONE_READY_STATE, "al_order_icon.png"},
        {1011, CROSSTHRONE_BATTLE_STATE, "allianceWar.png"},
        {1020.9, CROSSTHRONE_PAUSE_STATE, ""},
        {1021, CROSSTHRONE_PEACE_STATE, "allianceHelpAll.png"},
    };
    // The state is worked out from the clock at each question, so the same object passes through
    // all phases without new data.
    for (const auto& moment : moments) {
        host.setClock(moment.now);
        EXPECT_EQ(wars.getEmpireState(), moment.state) << moment.now;
        EXPECT_EQ(wars.getEmpireStatePic(), moment.picture) << moment.now;
    }
    // An answer without the empire leaves it as it was.
    wars.takeWars({});
    EXPECT_EQ(wars.getEmpireItemId(), 7);
}

}  // namespace
