// The feature layer's random numbers: one generator, seeded once at the start.
#pragma once

#include <cstdint>

namespace randomness {
/// The last seven digits of the time, read from the units upwards.
std::uint32_t seedFromTime(std::int64_t seconds);
void seed(std::uint32_t value);
}  // namespace randomness

/// A whole number from 0 to `count` - 1, each as likely as the others.
int randomBelow(int count);
