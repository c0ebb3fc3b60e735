// What no log and no journal may show: passwords, codes, login keys, addresses and numbers of players, payment data.
#pragma once

#include <string_view>

#include "host/Value.h"

namespace secrets {

/// A value under this name is one.
bool isNamedBy(std::string_view key);
/// The same data, with stars in their place. What holds itself is cut off.
Value hidden(const Value& value);
constexpr std::string_view kStars = "***";

}  // namespace secrets
