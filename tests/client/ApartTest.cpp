// Work in processes of its own: its answers come back, and whatever breaks one is told.
#include <gtest/gtest.h>

#include <cstdlib>

#include "client/Apart.h"
#include "engine/Log.h"

TEST(ApartTest, TellsWhatEachAnsweredAndHowOneBroke) {
    // Each job runs in a process with its own copy of this counter, so every answer ends in 1 and
    // the parent's count stays 0.
    static int changed = 0;
    const std::vector<Outcome> outcomes = runApart(40, [](std::size_t i) {
        ++changed;
        if (i == 7) {
            logging::line("about to fall");
            std::abort();
        }
        // Ends without an answer and without a crash, which is told in other words than the abort.
        if (i == 8) std::_Exit(3);
        return std::string(i * 1000, 'x') + std::to_string(changed);
    });
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        if (i == 7 || i == 8) continue;
        EXPECT_EQ(outcomes[i].answer, std::string(i * 1000, 'x') + "1");
        EXPECT_EQ(outcomes[i].failure, "");
    }
    // The failure also carries what the process logged before it fell.
    EXPECT_NE(outcomes[7].failure.find("crashed"), std::string::npos);
    EXPECT_NE(outcomes[7].failure.find("about to fall"), std::string::npos);
    EXPECT_NE(outcomes[8].failure.find("broke off"), std::string::npos);
    EXPECT_EQ(changed, 0);
}
