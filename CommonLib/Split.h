// Lists that configuration and replies write as one text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The pieces between the delimiters, empty ones included: a text without a delimiter is one piece.
std::vector<std::string> splitString(std::string_view text, std::string_view delimiter);
