/*
 * Draws whole numbers from one Mersenne Twister that all callers share, so seeding it again
 * restarts the sequence for everybody.
 */
#include "CommonLib/Random.h"

#include <random>

namespace {
std::mt19937 generator;
}

std::uint32_t randomness::seedFromTime(std::int64_t seconds) {
    std::uint32_t seed = 0;
    // The lowest digit comes first, so seconds that lie close together give seeds far apart:
    // 1700000123 becomes 3210000, and 1700000124 becomes 4210000.
    for (int digit = 0; digit < 7; ++digit, seconds /= 10) seed = seed * 10 + static_cast<std::uint32_t>(seconds % 10);
    return seed;
}

void randomness::seed(std::uint32_t value) { generator.seed(value); }

// A count of 1, 0 or less gives 0 without a draw, since the distribution needs a lower bound that
// isn't above its upper one.
int randomBelow(int count) { return count < 2 ? 0 : std::uniform_int_distribution(0, count - 1)(generator); }
