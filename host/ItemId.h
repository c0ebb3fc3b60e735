// Configuration ids travel as numbers in some places and as their texts in others.
#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "host/Value.h"

/// The id of an item or of another configuration row, from a number or a text; handed on as it came.
class ItemId {
public:
    template <class T>
    requires std::is_integral_v<T> ItemId(T number) : value_(number) {}
    ItemId(const char* text) : value_(text) {}
    ItemId(const std::string& text) : value_(text) {}
    ItemId(std::string_view text) : value_(text) {}
    ItemId(const Value& value) : value_(value) {}

    operator const Value&() const { return value_; }
    std::string text() const { return value_.text(); }
    int number() const { return value_.integer(); }

private:
    Value value_;
};
