// JSON text to values and back.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "host/Value.h"

/// An object's class without its namespace: "GiftCountView".
std::string className(const Object& object);

namespace json {

/// Nothing for text that is not JSON; `error` then says where. Whole numbers become integers, others doubles.
std::optional<Value> parse(std::string_view text, std::string* error = nullptr);
/// One line. Objects, nodes and functions are written as their class's name in angle brackets.
std::string write(const Value& value);

}  // namespace json
