// The log: one line a message, to standard error. Never hand it a secret.
#pragma once

#include <functional>
#include <string_view>

namespace logging {

void line(std::string_view text);
/// Something that somebody should look at: a missing layout, an unknown operation. The same line is written once.
void warn(std::string_view text);
/// Sees every line as well: for tests.
void setListener(std::function<void(std::string_view)> listener);

}  // namespace logging
