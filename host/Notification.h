// The name of a notification, a type of its own: a text that was mistyped would leave a screen stale without a word.
#pragma once

#include <cstddef>
#include <string_view>

/// Declared once, in a line: `constexpr Notification kHeroesChanged{"hero_info_refresh"};`
class Notification {
public:
    template <std::size_t Size>
    consteval explicit Notification(const char (&text)[Size]) : text_(text, Size - 1) {}
    /// A name that somebody outside gives: the host's data, a session. Valid as long as `text`.
    static constexpr Notification fromOutside(std::string_view text) { return Notification(text, 0); }

    constexpr std::string_view text() const { return text_; }
    friend constexpr bool operator==(Notification, Notification) = default;

private:
    constexpr Notification(std::string_view text, int) : text_(text) {}

    std::string_view text_;
};
