// The dragon cup's season is whole at each of its moments: who wins goes on, and whoever is out has nobody to fight.
#include <gtest/gtest.h>

#include <algorithm>

#include "client/Game.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/game/DragonSeason.h"

namespace {

// Sets the moment first, as the server's answer depends on it, then asks the server directly and
// reads the reply into the same type that the game uses.
WorldCupInfo infoAt(const std::string& moment) {
    LocalHost::getInstance().set("DragonTournament", {{"moment", moment}});
    return WorldCupInfo(LocalHost::getInstance().server().ask("worldcup.info", {}).dictionary());
}

TEST(DragonTournamentTest, EveryMomentOfTheSeasonIsWhole) {
    findData();
    Game::getInstance().start({}, true);
    for (const std::string& moment : DragonSeason::moments()) {
        SCOPED_TRACE(moment);
        const WorldCupInfo info = infoAt(moment);
        EXPECT_EQ(info.seasonOver, moment == "rewards" || moment == "closed");
        EXPECT_EQ(info.applyState, moment != "signup");
        EXPECT_LT(info.matchStartTime, info.battleBeginTime);
        EXPECT_LT(info.battleEndTime, info.turnEndTime);
        // The extra round counts as part of the knockout but has one group instead of four.
        const bool isExtra = moment.starts_with("extra"), isKnockout = moment.starts_with("knockout") || isExtra;
        const bool isAfter = moment.starts_with("final") || info.seasonOver;
        EXPECT_EQ(info.groups.size(), isExtra ? 1U : 4U);
        EXPECT_TRUE(info.playoff);
        EXPECT_EQ(info.team("hearth") != nullptr, moment != "signup");
        // The digit after "knockout" is the round being played, so the rounds before it are done,
        // and "_rest" adds the round itself: knockout2_rest gives 1 + 1 = 2. In the extra round
        // and after the knockout all three are done.
        const int played = isExtra || isAfter ? 3 : isKnockout ? moment[8] - '1' + moment.ends_with("_rest") : 0;
        for (const WorldCupGroup& group : info.groups) {
            for (int round = 0; round < 3 && !isExtra; ++round) {
                // Counts a group's teams with the given result in the current round: 1 for a win,
                // -1 for a defeat.
                const auto with = [&](int result) {
                    return std::ranges::count_if(group.teamArr,
                                                 [&](const WorldCupTeam& team) { return team.march[round] == result; });
                };
                // Winners halve from round to round: 4, 2, 1. Each has a loser to match, and
                // rounds still to come have neither.
                EXPECT_EQ(with(1), round < played ? 4 >> round : 0);
                EXPECT_EQ(with(-1), with(1));
            }
        }
    }
    LocalHost::getInstance().stop();
}

}  // namespace
