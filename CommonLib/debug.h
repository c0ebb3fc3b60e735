// The debug switch, and the log lines that are written only while it is on.
#pragma once

#include <string_view>

#include "host/Value.h"

/// 1 turns debug mode on, anything else off. Read it where it matters, never keep a copy: the host may switch it any
/// time.
extern int LUA_DEBUG;

namespace debug {
inline bool isOn() { return LUA_DEBUG == 1; }
void print(const Values& values);
/// Writes the value with everything nested in it, whatever the switch. Keys that name a secret show no value.
void dump(const Value& value, std::string_view title);
}  // namespace debug

/// Writes its arguments to the log in debug mode only.
template <class... T>
void MyPrint(const T&... values) {
    if (debug::isOn()) debug::print({Value(values)...});
}
/// Writes a value with everything nested in it, in debug mode only.
inline void MyDump(const Value& value, std::string_view title = {}) {
    if (debug::isOn()) debug::dump(value, title);
}
