// Long lists, told page by page.
#pragma once

#include <algorithm>
#include <cctype>
#include <string>
#include <string_view>

#include "host/Value.h"

/// One of the pages, counted from 1.
inline Array pageOf(const Array& all, int page, std::size_t size) {
    Array found;
    const std::size_t first = static_cast<std::size_t>(std::max(1, page) - 1) * size;
    for (std::size_t i = first; i < std::min(first + size, all.size()); ++i) found.add(all[i]);
    return found;
}

inline std::string lowered(std::string_view text) {
    std::string small(text);
    std::ranges::transform(small, small.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return small;
}

/// A name as a player typed it: a keyboard that completes words leaves a blank behind them.
inline std::string typedName(std::string_view text) {
    const std::size_t first = std::min(text.find_first_not_of(' '), text.size());
    return std::string(text.substr(first, text.find_last_not_of(' ') + 1 - first));
}
/// What he looks for, however it is written.
inline std::string searchKey(std::string_view text) { return lowered(typedName(text)); }

/// A page of what a player searches for.
inline Dictionary searchReply(const Dictionary& params, const Array& found) {
    constexpr std::size_t kPageSize = 12;
    constexpr int kMost = 100;
    const int page = std::max(1, params.integer("page"));
    return {{"page", page},
            {"key", params["key"]},
            {"total", static_cast<int>(found.size())},
            {"max", kMost},
            {"list", pageOf(found, page, kPageSize)}};
}
