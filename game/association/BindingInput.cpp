/*
 * Checks the form of a typed number or address before it is sent, and masks a bound one for
 * display; nothing here keeps state.
 */
#include "game/association/BindingInput.h"

#include <algorithm>
#include <cctype>

namespace {

// Takes an unsigned char because std::isdigit is undefined for negative values, which bytes beyond
// ASCII may have as plain char.
bool isDigit(unsigned char c) { return std::isdigit(c) != 0; }

bool isRightDomain(std::string_view domain) {
    constexpr int kMostDots = 3;
    const auto dots = std::ranges::count(domain, '.');
    return !domain.starts_with('.') && !domain.ends_with('.') && domain.find("..") == std::string_view::npos &&
           domain.find('@') == std::string_view::npos && dots >= 1 && dots <= kMostDots;
}

}  // namespace

// The test for empty is needed, since all_of is true for no characters at all.
bool bindingInput::isRightNumber(std::string_view text) { return !text.empty() && std::ranges::all_of(text, isDigit); }

bool bindingInput::isRightEmail(std::string_view text) {
    constexpr std::size_t kShortest = 6;
    const std::size_t at = text.find('@');
    if (text.size() < kShortest || at == std::string_view::npos || at == 0) return false;
    const bool isRightName = std::ranges::all_of(
        text.substr(0, at), [](unsigned char c) { return (c < 128 && std::isalnum(c) != 0) || c == '_' || c == '.'; });
    return isRightName && isRightDomain(text.substr(at + 1));
}

std::string bindingInput::masked(const std::string& value) {
    constexpr std::size_t kShown = 3;
    // Up to 6 characters the two shown ends would give away the whole value, so all of it is
    // starred; "5551234567" becomes "555****567".
    if (value.size() <= 2 * kShown) return std::string(value.size(), '*');
    return value.substr(0, kShown) + std::string(value.size() - 2 * kShown, '*') + value.substr(value.size() - kShown);
}
