// Numbers, amounts and durations as players read them, and lenient reading of numbers.
#pragma once

#include <string>

#include "engine/Geometry.h"
#include "host/GameClock.h"

/// A duration: "01:02:03", and "1d 01:00:00" once there are more than 24 hours.
std::string format_time(double seconds);

/// The plain text form.
inline std::string CC_ITOA(const Value& value) { return value.text("nil"); }
std::string decimals(double number, int places);
inline std::string CC_ITOA_1(double number) { return decimals(number, 1); }
/// Rounded down, with thousands separators: "1,234,567".
std::string CC_CMDITOA(const Value& number);
/// Amounts above 1000 with one decimal, cut off, and a unit: "12.3K", "1.0M".
std::string CC_ITOA_K(double number);

/// 0 for whatever is no number and spells none: "12abc" is 0, not 12.
double tonumber(const Value& value);

/// A sum as it was meant: what comes out a hair beside a whole number is that number, before it is cut, rounded up or
/// compared.
double exact(double sum);
/// `part` percent of an amount, or so many parts of another whole, and 0 where the whole is nothing: `portion(80, 15)` is
/// 12, and `portion(100, 3, 4)` says that 3 of 4 are 75 %. Exact, as above.
double portion(double amount, double part, double whole = 100);

namespace math {
/// To the nearest whole number, halves upward.
double round(double number);
/// The whole part, towards zero.
double int_(double number);
}  // namespace math

float ccpDistance(Vec2 a, Vec2 b);
float ccpSquareDistance(Vec2 a, Vec2 b);
