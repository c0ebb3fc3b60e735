// Numbers, amounts and durations as players read them, and lenient reading of numbers.
#pragma once

#include <string>

#include "engine/Geometry.h"
#include "host/Value.h"

constexpr int SEC_OF_MIN = 60;
constexpr int SEC_OF_HOUR = 3600;
constexpr int SEC_OF_DAY = 86400;

/// A duration: "01:02:03", and "1d 01:00:00" once there are more than 24 hours.
std::string format_time(double seconds);
inline std::string format_Daytime(double seconds) { return format_time(seconds); }
inline std::string CC_SECTOA(double seconds) { return format_time(seconds); }

/// The plain text form.
inline std::string CC_ITOA(const Value& value) { return value.text("nil"); }
/// With one decimal.
std::string CC_ITOA_1(double number);
/// Rounded down, with thousands separators: "1,234,567".
std::string CC_CMDITOA(const Value& number);
inline std::string CC_CMDITOAL(const Value& number) { return CC_CMDITOA(number); }
/// Amounts above 1000 with one decimal, cut off, and a unit: "12.3K", "1.0M".
std::string CC_ITOA_K(double number);

/// 0 for whatever is no number and spells none: "12abc" is 0, not 12.
double tonumber(const Value& value);

namespace math {
/// To the nearest whole number, halves upward.
double round(double number);
/// Without its fraction.
double toInt(double number);
}  // namespace math

float ccpDistance(Vec2 a, Vec2 b);
float ccpSquareDistance(Vec2 a, Vec2 b);

/// Server time and the client's time stamp, in seconds.
double getWorldTime();
double getTimeStamp();
