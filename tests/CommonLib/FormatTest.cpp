/*
 * Pins down how durations, amounts and loosely typed numbers become text or plain numbers. The
 * tables keep to the edges where a result changes: the last value before a new unit, halves,
 * negatives and fractions that binary numbers cannot hold. Format's functions are called directly,
 * so no host objects are needed.
 */
#include <gtest/gtest.h>

#include "CommonLib/Format.h"

TEST(FormatTest, Durations) {
    // Days appear only from 25 hours on: 86400 is still "24:00:00" and 90000 is the first with
    // "1d". Fractions of a second are dropped, and negative durations count as zero.
    const std::pair<double, const char*> cases[] = {
        {0, "00:00:00"},         {59.9, "00:00:59"},         {3599, "00:59:59"},     {3661, "01:01:01"},
        {86400, "24:00:00"},     {89999, "24:59:59"},        {90000, "1d 01:00:00"}, {172799, "1d 23:59:59"},
        {172800, "2d 00:00:00"}, {8640000, "100d 00:00:00"}, {-5, "00:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(format_time(seconds), text) << seconds;
}

TEST(FormatTest, ThousandsSeparators) {
    // Fractions are rounded down and not towards zero, so -1234.5 becomes "-1,235". The last
    // number is too large for a double to hold exactly and must stay an integer all the way.
    const std::pair<Value, const char*> cases[] = {{0, "0"},
                                                   {999, "999"},
                                                   {1000, "1,000"},
                                                   {1234567, "1,234,567"},
                                                   {1234.7, "1,234"},
                                                   {"1234.7", "1,234"},
                                                   {-1234.5, "-1,235"},
                                                   {-999, "-999"},
                                                   {"99999999999999", "99,999,999,999,999"},
                                                   {1234567890123456789, "1,234,567,890,123,456,789"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(CC_CMDITOA(number), text) << number.text();
}

TEST(FormatTest, AbbreviatedAmounts) {
    // The decimal is cut and not rounded: 1099 gives "1.0K" and 1599 gives "1.5K". Exactly 1000
    // stays plain, as do negatives. 1099.9999 is so close to 1100 that it counts as such, and
    // beyond the last unit the number simply grows.
    const std::pair<double, const char*> cases[] = {
        {999, "999"},   {1000, "1000"},   {1000.5, "1.0K"}, {1099, "1.0K"},     {1100, "1.1K"},      {1599, "1.5K"},
        {1600, "1.6K"}, {12345, "12.3K"}, {99999, "99.9K"}, {999999, "999.9K"}, {1e6, "1.0M"},       {1234567, "1.2M"},
        {1e9, "1.0G"},  {1e12, "1.0T"},   {-5000, "-5000"}, {2.5, "2.5"},       {1099.9999, "1.1K"}, {1e21, "1000.0E"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(CC_ITOA_K(number), text) << number;
}

// Worked out in fractions, each of these misses a whole number by a hair.
TEST(FormatTest, PortionsComeOutWhole) {
    struct Case {
        double amount, part, whole, result;
    };
    // The result is amount times part divided by whole: 33 * 100 / 55 = 60. A whole of 0 gives 0
    // and no division.
    const Case cases[] = {{100, 7, 100, 7},          {100, 115, 100, 115}, {600, 203, 100, 1218},
                          {33, 100, 55, 60},         {200, 27.5, 100, 55}, {1000, 1.1, 100, 11},
                          {3e12, 115, 100, 3.45e12}, {-100, 7, 100, -7},   {10, 25, 100, 2.5},
                          {1, 1, 1000, 0.001},       {100, 3, 0, 0}};
    for (const Case& each : cases)
        EXPECT_DOUBLE_EQ(portion(each.amount, each.part, each.whole), each.result) << each.amount << ' ' << each.part;
    // Compared for exact equality, since many multiples of 0.1 have no exact binary form.
    for (int tenths = 0; tenths <= 1000; ++tenths) EXPECT_EQ(portion(1000, 100 + tenths * 0.1), 1000 + tenths);
    EXPECT_EQ(exact(0.1 + 4.1 + 0.8), 5);
    EXPECT_EQ(exact(100 * (1 - 0.45)), 55);
    // Only a hair's breadth is snapped to the whole number; 4.999 is far enough away to stay.
    EXPECT_EQ(exact(4.999), 4.999);
}

TEST(FormatTest, LenientNumbers) {
    // Text counts only if all of it is a number, so "12abc" gives 0 and not 12. Spaces around it,
    // hexadecimal and exponents are accepted.
    const std::pair<Value, double> cases[] = {{Value(), 0}, {"", 0},           {"abc", 0}, {"12abc", 0},
                                              {true, 0},    {Dictionary(), 0}, {"12", 12}, {"0x10", 16},
                                              {" 7 ", 7},   {"1.5e2", 150},    {7, 7}};
    for (const auto& [value, number] : cases) EXPECT_EQ(tonumber(value), number) << value.text();
    EXPECT_EQ(math::round(2.5), 3);
    // Halves go up and not away from zero, unlike std::round, which would give -3.
    EXPECT_EQ(math::round(-2.5), -2);
    EXPECT_EQ(CC_ITOA(2.0), "2");
    EXPECT_EQ(CC_ITOA(0.1), "0.1");
    EXPECT_EQ(CC_ITOA_1(2.26), "2.3");
    EXPECT_EQ(ccpDistance({0, 0}, {3, 4}), 5);
}
