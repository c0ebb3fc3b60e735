/*
 * Writes messages to standard error and then hands them to the listener, if one is set; warn holds
 * back a text that it still remembers.
 */
#include "engine/Log.h"

#include <cstdio>
#include <string>
#include <unordered_set>

namespace {

std::function<void(std::string_view)>& listener() {
    static std::function<void(std::string_view)> held;
    return held;
}

}  // namespace

namespace logging {

void line(std::string_view text) {
    std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
    if (listener()) listener()(text);
}

void warn(std::string_view text) {
    static std::unordered_set<std::string> known;
    constexpr std::size_t kMostRemembered = 10000;
    // At 10001 texts the memory starts afresh, so older warnings can appear once more.
    if (known.size() > kMostRemembered) known.clear();
    if (known.emplace(text).second) line(text);
}

void setListener(std::function<void(std::string_view)> newListener) { listener() = std::move(newListener); }

}  // namespace logging
