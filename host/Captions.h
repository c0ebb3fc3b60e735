// The captions of our own layouts, for hosts that have no text for them, and the form of files with texts.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "host/Value.h"

namespace captions {

/// What `data/layouts/captions.txt` says.
std::optional<std::string> find(std::string_view id);
/// Reads `id=text` lines: "#" begins a comment, and "\n" breaks a line.
void read(const std::string& path, const std::function<void(std::string id, std::string text)>& take);
/// Puts the arguments in the place of "{0}" and up.
std::string fill(const std::string& text, std::span<const Value> arguments);

}  // namespace captions
