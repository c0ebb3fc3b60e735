// What a player may type as a phone number or an e-mail address, and how a bound one is shown.
#pragma once

#include <string>
#include <string_view>

namespace bindingInput {

/// Digits alone.
bool isRightNumber(std::string_view text);
bool isRightEmail(std::string_view text);
/// Its first and last characters, and as many stars as there are others.
std::string masked(const std::string& value);

}  // namespace bindingInput
