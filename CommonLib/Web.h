// What web addresses are made of.
#pragma once

#include <string>
#include <string_view>

/// 32 lower-case hexadecimal digits.
std::string md5Hex(std::string_view text);
/// A text as the value of an address's parameter: everything but letters, digits and "-._~" is encoded.
std::string urlValue(std::string_view text);
