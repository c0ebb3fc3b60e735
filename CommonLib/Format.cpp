/*
 * Turns amounts and durations into text, reads numbers leniently and takes tiny floating-point
 * errors out of sums. Some of these functions are listed in a table under the names by which the
 * host calls them. `portion` goes through `exact`, so that a later cut or comparison sees the
 * whole number that was meant.
 */
#include "CommonLib/Format.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "CommonLib/HostFunctions.h"

namespace {

/// For the host and for downloaded content, which know some by two names.
const HostFunctionRows functions{
    {"format_time", answers<&format_time>}, {"format_Daytime", answers<&format_time>},
    {"CC_SECTOA", answers<&format_time>},   {"CC_ITOA", answers<&CC_ITOA>},
    {"CC_ITOA_1", answers<&CC_ITOA_1>},     {"CC_ITOA_K", answers<&CC_ITOA_K>},
    {"CC_CMDITOA", answers<&CC_CMDITOA>},   {"CC_CMDITOAL", answers<&CC_CMDITOA>},
    {"atoi", answers<&tonumber>},
};

}  // namespace

std::string format_time(double seconds) {
    // Negative durations count as 0 and fractions are dropped: 90061.9 becomes 90061, which is 25
    // hours, 1 minute and 1 second, shown as "1d 01:01:01".
    const long long whole = Value(std::max(seconds, 0.0)).integer64();
    const long long hours = whole / SEC_OF_HOUR;
    const int minutes = static_cast<int>(whole % SEC_OF_HOUR / SEC_OF_MIN);
    const int rest = static_cast<int>(whole % SEC_OF_MIN);
    char buffer[64];
    // Compares whole hours, so 24:59:59 is still shown without days.
    if (hours > 24) {
        std::snprintf(buffer, sizeof buffer, "%lldd %02lld:%02d:%02d", hours / 24, hours % 24, minutes, rest);
    } else {
        std::snprintf(buffer, sizeof buffer, "%02lld:%02d:%02d", hours, minutes, rest);
    }
    return buffer;
}

std::string decimals(double number, int places) {
    // The largest double has 309 digits before the point, which leaves room for the places;
    // `snprintf` cuts off what doesn't fit.
    char buffer[400];
    std::snprintf(buffer, sizeof buffer, "%.*f", places, number);
    return buffer;
}

std::string CC_CMDITOA(const Value& number) {
    // Integers don't pass through a double, which would lose digits above 2^53. Others go down to
    // the next whole number: -1.5 becomes -2.
    const long long whole =
        number.kind() == Value::Kind::Integer ? number.integer64() : Value(std::floor(number.number())).integer64();
    std::string text = std::to_string(whole);
    // Keeps a comma from following the minus sign: "-123456" becomes "-123,456" and not
    // "-,123,456".
    const int first = whole < 0 ? 1 : 0;
    for (int i = static_cast<int>(text.size()) - 3; i > first; i -= 3) text.insert(static_cast<std::size_t>(i), 1, ',');
    return text;
}

std::string CC_ITOA_K(double number) {
    static constexpr const char* kUnits[] = {"K", "M", "G", "T", "P", "E"};
    // Written as a negation so that NaN is caught too. Negative amounts and 1000 itself also stay
    // plain.
    if (!(number > 1000)) return numberText(number);
    std::size_t step = 0;
    number /= 1000;
    // 1234567 is divided twice in all and ends as "1.2M". At the last unit the number just grows.
    while (number / 1000 >= 1 && step + 1 < std::size(kUnits)) {
        number /= 1000;
        ++step;
    }
    // Turns the rounding into a cut: 1599 is 1.5K, and 999999 never 1000.0K.
    constexpr double kCut = 0.0499999;
    return decimals(number - kCut, 1) + kUnits[step];
}

double tonumber(const Value& value) { return value.isText() || value.isNumber() ? value.number() : 0; }

double exact(double sum) {
    constexpr double kHair = 1e-6;
    // 2.9999999996 becomes 3, while 2.999 is too far off and stays as it is.
    const double whole = std::round(sum);
    return std::abs(sum - whole) < kHair ? whole : sum;
}

double portion(double amount, double part, double whole) { return whole == 0 ? 0 : exact(amount * part / whole); }

// Unlike `std::round`, which takes halves away from zero: -2.5 gives -2 here, not -3.
double math::round(double number) { return std::floor(number + 0.5); }
double math::int_(double number) { return std::trunc(number); }

// Enough for comparing distances, as it spares the root; a limit has to be squared as well.
float ccpSquareDistance(Vec2 a, Vec2 b) {
    const Vec2 d = a - b;
    return d.x * d.x + d.y * d.y;
}
float ccpDistance(Vec2 a, Vec2 b) { return std::sqrt(ccpSquareDistance(a, b)); }
