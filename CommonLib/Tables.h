// Conversions and helpers for data that stays dynamic.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "host/Value.h"

/// A record in the kinds that the host expects: numbers are doubles. What it can't hold (functions, objects, empty
/// records) is left out. Nothing for an empty record.
Value luaToDict(const Dictionary& record);
/// A list in the kinds that the host expects: whole numbers are integers, others floats. Elements that it can't hold
/// are left out and the rest closes up. Nothing for an empty list.
Value luaToArray(const Array& list);

/// The entries with their keys in order: numbers by value, then texts.
std::vector<Dictionary::Entry> ipairs4ScatteredT(const Dictionary& record);

/// The pieces between delimiters. One at the very end opens no further piece; `CCCommonUtilsForLua::splitString` does.
std::vector<std::string> splitString(std::string_view text, std::string_view delimiter);
/// The pieces of each piece: `for (const auto& parts : splitRows("a;1|b;2", "|", ";"))`.
std::vector<std::vector<std::string>> splitRows(std::string_view text, std::string_view between,
                                                std::string_view within);
/// One of the pieces, or "" when there are fewer.
inline std::string pieceAt(const std::vector<std::string>& pieces, std::size_t i) {
    return i < pieces.size() ? pieces[i] : std::string();
}
