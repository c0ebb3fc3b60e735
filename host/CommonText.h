// Texts taken apart and put together.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace CCCommonUtilsForLua {

/// The countdown text of a number of seconds.
std::string timeLeftToCountDown(int seconds);
/// The date of a time in seconds.
std::string timeStampToYMD(double seconds);

/// Every piece between delimiters, empty ones included.
std::vector<std::string> splitString(std::string_view text, std::string_view delimiter);

}  // namespace CCCommonUtilsForLua
